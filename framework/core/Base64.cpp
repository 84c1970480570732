/*
 * Converts between bytes and Base64 text with OpenSSL's block functions, which need a large enough
 * buffer up front and return the size used.
 */
#include "framework/core/Base64.h"

#include <openssl/evp.h>

namespace framework {
namespace {

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

std::string Base64::Encode(std::string_view bytes) {
    // Every 3 bytes, or a part of them, become 4 characters, and OpenSSL adds a null character: 5
    // bytes need 8 + 1.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int size = EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()));
    text.resize(static_cast<std::size_t>(size));
    return text;
}

std::string Base64::Decode(std::string_view text) {
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    const int size = EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
    // OpenSSL counts padding as decoded zero bytes. "QQ==" gives size 3, and taking off 2 leaves
    // the single byte "A". Invalid text gives a negative size and so an empty result.
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    bytes.resize(size > 0 ? static_cast<std::size_t>(size) - padding : 0);
    return bytes;
}

}  // namespace framework
