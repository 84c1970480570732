/*
 * Computes MD5 and SHA-1 digests with OpenSSL and XORs bytes with a key. The text overloads
 * forward the string's bytes to the byte overloads, which run `Digest` and format its result with
 * `ToHex`.
 */
#include "framework/core/Crypto.h"

#include <openssl/evp.h>

#include <algorithm>
#include <stdexcept>

#include "framework/core/StringExtensions.h"

namespace framework::Crypto {

namespace {

// `N` must be the digest size of `algorithm`, 16 for MD5 and 20 for SHA-1: OpenSSL writes that
// many bytes without knowing the size of the array.
template <std::size_t N>
std::array<std::uint8_t, N> Digest(const EVP_MD* algorithm, std::span<const std::uint8_t> data) {
    std::array<std::uint8_t, N> digest;
    if (EVP_Digest(data.data(), data.size(), digest.data(), nullptr, algorithm, nullptr) != 1)
        throw std::runtime_error("the digest could not be computed");
    return digest;
}

std::string ToHex(std::span<const std::uint8_t> bytes) {
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string text;
    text.reserve(2 * bytes.size());
    for (const std::uint8_t byte : bytes) {
        // The high half comes first, so 0x5A becomes "5a".
        text += DIGITS[byte >> 4];
        text += DIGITS[byte & 15];
    }
    return text;
}

}  // namespace

std::string GenerateMd5(std::string_view input) {
    return GenerateMd5(StringExtensions::GetBytes(input));
}

std::string GenerateMd5(std::span<const std::uint8_t> bytes) {
    return ToHex(GenerateMd5ByteArray(bytes));
}

Md5 GenerateMd5ByteArray(std::span<const std::uint8_t> bytes) {
    return Digest<16>(EVP_md5(), bytes);
}

bool IsMd5Matching(std::span<const std::uint8_t> md5, std::span<const std::uint8_t> data) {
    // `equal` also compares the lengths, so an `md5` of another size gives false rather than a
    // partial match.
    return std::ranges::equal(md5, GenerateMd5ByteArray(data));
}

std::string GenerateSha1(std::string_view data) {
    return GenerateSha1(StringExtensions::GetBytes(data));
}

std::string GenerateSha1(std::span<const std::uint8_t> data) {
    return ToHex(Digest<20>(EVP_sha1(), data));
}

std::uint8_t EncryptDecrypt(std::uint8_t value, std::uint8_t key) {
    // XOR with 0 would leave the value as it is, hence the replacement. With key 3, 5 becomes 6,
    // and 6 becomes 5 again.
    return value ^ (key == 0 ? CRYPTO_KEY : key);
}

std::vector<std::uint8_t> EncryptDecrypt(std::span<const std::uint8_t> data, std::uint8_t key) {
    std::vector<std::uint8_t> result(data.begin(), data.end());
    for (std::uint8_t& byte : result) byte = EncryptDecrypt(byte, key);
    return result;
}

}  // namespace framework::Crypto
