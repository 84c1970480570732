#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Digests for detecting damaged data, and a simple way to make data unreadable at a glance. Neither protects
/// secrets or stops an attacker.
namespace framework::Crypto {

using Md5 = std::array<std::uint8_t, 16>;

/// Returns the digest as lower-case hexadecimal digits.
std::string GenerateMd5(std::string_view input);
std::string GenerateMd5(std::span<const std::uint8_t> bytes);
Md5 GenerateMd5ByteArray(std::span<const std::uint8_t> bytes);
/// Whether `md5` is the digest of `data`. False for an incomplete digest.
bool IsMd5Matching(std::span<const std::uint8_t> md5, std::span<const std::uint8_t> data);

std::string GenerateSha1(std::string_view data);
std::string GenerateSha1(std::span<const std::uint8_t> data);

constexpr std::uint8_t CRYPTO_KEY = 0x5A;
/// XORs every byte with the key. A second call restores the data. Key 0 stands for `CRYPTO_KEY`.
std::uint8_t EncryptDecrypt(std::uint8_t value, std::uint8_t key);
std::vector<std::uint8_t> EncryptDecrypt(std::span<const std::uint8_t> data, std::uint8_t key);

}  // namespace framework::Crypto
