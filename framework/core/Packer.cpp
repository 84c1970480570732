/*
 * Builds a zip archive in memory. `CreateZip` first checks that everything fits the 16-bit and
 * 32-bit fields of the format. Then it appends the entries one by one, while their directory
 * records collect in a second buffer. The directory follows the last entry, and an end record that
 * tells where it starts closes the archive. Content is stored unchanged if compression is off or
 * doesn't succeed within the original size.
 */
#include "framework/core/Packer.h"

#include <time.h>
#include <zlib.h>

#include <algorithm>
#include <optional>

#include "framework/core/StringExtensions.h"

namespace framework::Packer {

namespace {

using Bytes = std::vector<std::uint8_t>;

// `Put32` writes the low byte first, so this becomes 50 4B 03 04, which is "PK" followed by 3 and
// 4.
constexpr std::uint32_t LOCAL_HEADER = 0x04034b50;
constexpr std::uint32_t DIRECTORY_HEADER = 0x02014b50;
constexpr std::uint32_t DIRECTORY_END = 0x06054b50;
constexpr std::uint16_t VERSION = 20;
constexpr std::uint16_t NAMES_ARE_UTF8 = 1 << 11;
// The limits for entries and sizes stay one below the highest value of their fields, which zip
// reserves to refer to a Zip64 record. None is written here.
constexpr std::size_t MAX_ENTRIES = 0xFFFE;
constexpr std::size_t MAX_NAME = 0xFFFF;
constexpr std::size_t MAX_SIZE = 0xFFFFFFFE;

void Put16(Bytes& out, std::size_t value) {
    out.push_back(static_cast<std::uint8_t>(value));
    out.push_back(static_cast<std::uint8_t>(value >> 8));
}

void Put32(Bytes& out, std::size_t value) {
    Put16(out, value);
    Put16(out, value >> 16);
}

void Put(Bytes& out, std::span<const std::uint8_t> bytes) {
    out.insert(out.end(), bytes.begin(), bytes.end());
}

/// Returns the current time in the DOS format that zip files use, which has a resolution of two seconds.
std::uint32_t DosTime() {
    const time_t now = time(nullptr);
    tm parts{};
    localtime_r(&now, &parts);
    // DOS years count from 1980 and `tm_year` from 1900, hence the 80. Earlier years become 1980.
    // March 15, 2024 gives 44 << 9 | 3 << 5 | 15 = 0x586F.
    const int date = (std::max(0, parts.tm_year - 80) << 9) | ((parts.tm_mon + 1) << 5) | parts.tm_mday;
    // Seconds are halved to fit into five bits: 13:45:30 gives 13 << 11 | 45 << 5 | 15 = 0x6DAF.
    const int clock = (parts.tm_hour << 11) | (parts.tm_min << 5) | (parts.tm_sec / 2);
    return static_cast<std::uint32_t>(date) << 16 | static_cast<std::uint32_t>(clock);
}

/// Returns raw deflate data, or nothing if it would be larger than the content.
std::optional<Bytes> Deflate(std::span<const std::uint8_t> content, int level) {
    z_stream stream{};
    // Negative window bits make zlib leave out its own header and checksum, which must not appear
    // in a zip entry.
    if (deflateInit2(&stream, level, Z_DEFLATED, -MAX_WBITS, MAX_MEM_LEVEL, Z_DEFAULT_STRATEGY) != Z_OK)
        return std::nullopt;
    // The buffer is only as large as the content. If the result doesn't fit, `deflate` can't reach
    // the end of the stream, and the entry is stored instead. This includes empty content, as even
    // an empty stream takes some bytes.
    Bytes packed(content.size());
    stream.next_in = const_cast<std::uint8_t*>(content.data());
    stream.avail_in = static_cast<uInt>(content.size());
    stream.next_out = packed.data();
    stream.avail_out = static_cast<uInt>(packed.size());
    const bool isDone = deflate(&stream, Z_FINISH) == Z_STREAM_END;
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (!isDone) return std::nullopt;
    return packed;
}

/// Appends an entry to `archive`, and its record to `directory`.
void CreateZipEntry(Bytes& archive, Bytes& directory, const ZipEntry& entry,
                    CompressionLevel compressionLevel) {
    std::optional<Bytes> packed;
    if (compressionLevel != CompressionLevel::NoCompression)
        packed = Deflate(entry.content,
                         compressionLevel == CompressionLevel::Optimal ? Z_BEST_COMPRESSION : Z_BEST_SPEED);
    const std::span<const std::uint8_t> data =
        packed ? std::span<const std::uint8_t>(*packed) : entry.content;

    // These fields are the same in the local header and the directory record. Building them once
    // keeps both equal, even if the clock moves on in between.
    Bytes shared;
    Put16(shared, VERSION);
    Put16(shared, NAMES_ARE_UTF8);
    Put16(shared, packed ? Z_DEFLATED : 0);
    Put32(shared, DosTime());
    // The checksum covers the original content, not the packed data. The packed size comes before
    // the original one.
    Put32(shared, crc32_z(0, entry.content.data(), entry.content.size()));
    Put32(shared, data.size());
    Put32(shared, entry.content.size());
    Put16(shared, entry.name.size());
    Put16(shared, 0);  // extra fields

    Put32(directory, DIRECTORY_HEADER);
    Put16(directory, VERSION);
    Put(directory, shared);
    Put16(directory, 0);  // comment
    Put16(directory, 0);  // disk
    Put16(directory, 0);  // internal attributes
    Put32(directory, 0);  // external attributes
    // The offset of this entry's local header. It is correct only because the directory record is
    // written before anything is appended to the archive.
    Put32(directory, archive.size());
    Put(directory, StringExtensions::GetBytes(entry.name));

    Put32(archive, LOCAL_HEADER);
    Put(archive, shared);
    Put(archive, StringExtensions::GetBytes(entry.name));
    Put(archive, data);
}

bool Fits(std::span<const ZipEntry> entries) {
    constexpr std::size_t HEADERS = 128;
    std::size_t size = HEADERS;
    for (const ZipEntry& entry : entries) {
        if (entry.name.size() > MAX_NAME || entry.content.size() > MAX_SIZE) return false;
        // An upper bound: the fixed parts take 30 + 46 bytes, the name is written twice, and the
        // data is never larger than the content. A name of 8 bytes with 1000 bytes of content
        // counts as 1144 and takes at most 1092.
        size += HEADERS + 2 * entry.name.size() + entry.content.size();
    }
    return entries.size() <= MAX_ENTRIES && size <= MAX_SIZE;
}

}  // namespace

std::vector<std::uint8_t> CreateZip(std::span<const ZipEntry> entries, CompressionLevel compressionLevel) {
    // An empty result means that the entries don't fit. An empty list of entries still gives an
    // archive, made up of the 22 bytes of the end record.
    if (!Fits(entries)) return {};
    Bytes archive;
    Bytes directory;
    for (const ZipEntry& entry : entries) CreateZipEntry(archive, directory, entry, compressionLevel);

    const std::size_t directoryStart = archive.size();
    Put(archive, directory);
    Put32(archive, DIRECTORY_END);
    Put32(archive, 0);  // disks
    // The count appears twice: for this disk and for the whole archive, which are the same here.
    Put16(archive, entries.size());
    Put16(archive, entries.size());
    Put32(archive, directory.size());
    Put32(archive, directoryStart);
    Put16(archive, 0);  // comment
    return archive;
}

std::vector<std::uint8_t> CreateZip(std::string_view entryName, std::string_view content,
                                    CompressionLevel compressionLevel) {
    const ZipEntry entry{entryName, StringExtensions::GetBytes(content)};
    return CreateZip(std::span(&entry, 1), compressionLevel);
}

}  // namespace framework::Packer
