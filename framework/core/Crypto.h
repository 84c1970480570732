#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Digests tell whether data is whole. They keep nothing secret, and no attacker out.
namespace framework::Crypto {

using Md5 = std::array<std::uint8_t, 16>;

/// As lower-case hexadecimal digits.
std::string GenerateMd5(std::string_view input);
std::string GenerateMd5(std::span<const std::uint8_t> bytes);
Md5 GenerateMd5ByteArray(std::span<const std::uint8_t> bytes);
/// False when `md5` isn't a whole digest.
bool IsMd5Matching(std::span<const std::uint8_t> md5, std::span<const std::uint8_t> data);

std::string GenerateSha1(std::string_view data);
std::string GenerateSha1(std::span<const std::uint8_t> data);

/// Mixes every byte with the key, so that the data isn't readable at a glance; a second time undoes it.
/// Key 0 stands for `CRYPTO_KEY`.
constexpr std::uint8_t CRYPTO_KEY = 0x5A;
std::uint8_t EncryptDecrypt(std::uint8_t value, std::uint8_t key);
std::vector<std::uint8_t> EncryptDecrypt(std::span<const std::uint8_t> data, std::uint8_t key);

}  // namespace framework::Crypto
