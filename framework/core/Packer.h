#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

/// Creates zip archives in memory.
namespace framework::Packer {

enum class CompressionLevel { Optimal, Fastest, NoCompression };

struct ZipEntry {
    std::string_view name;
    std::span<const std::uint8_t> content;
};

/// Returns an empty result if the entries don't fit into a zip archive without 64-bit extensions (4 GB).
std::vector<std::uint8_t> CreateZip(std::span<const ZipEntry> entries, CompressionLevel compressionLevel);
std::vector<std::uint8_t> CreateZip(std::string_view entryName, std::string_view content,
                                    CompressionLevel compressionLevel);

}  // namespace framework::Packer
