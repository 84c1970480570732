/*
 * Seals short texts with AES-256-GCM under a key kept in a file, and opens them again. `Seal`
 * joins a random nonce, the authentication tag and the encrypted text, encodes them as Base64 and
 * puts a prefix in front; `Open` takes this apart in the same order. Both get the key from `Key`,
 * which reads the file once and then keeps the key in memory under a lock. Only sealing may create
 * the key file. Failures are thrown as exceptions.
 */
#include "platform/keystore/FileKeyStore.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unistd.h>

#include <cerrno>
#include <memory>
#include <stdexcept>
#include <system_error>

#include "engine/core/Files.h"
#include "platform/keystore/Base64.h"

namespace platform {

namespace fs = std::filesystem;

namespace {

constexpr std::size_t KEY_SIZE = 32;
// The length that OpenSSL assumes for GCM, so `Cipher` doesn't have to set it.
constexpr std::size_t NONCE_SIZE = 12;
constexpr std::size_t AUTH_TAG_SIZE = 16;

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

void Require(bool isDone, const char* problem) {
    if (!isDone) throw std::runtime_error(problem);
}

std::string Random(std::size_t size) {
    std::string bytes(size, '\0');
    Require(RAND_bytes(Bytes(bytes), static_cast<int>(size)) == 1, "the system provides no random numbers");
    return bytes;
}

struct Cipher {
    Cipher(std::string_view key, std::string_view nonce, bool isSealing) {
        Require(context && EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key),
                                             Bytes(nonce), isSealing) == 1,
                "the cipher can't be set up");
    }

    std::string Run(std::string_view input) {
        // GCM adds no padding, so the output is exactly as long as the input.
        std::string output(input.size(), '\0');
        int size = 0;
        Require(EVP_CipherUpdate(context.get(), Bytes(output), &size, Bytes(input),
                                 static_cast<int>(input.size())) == 1,
                "the cipher failed");
        return output;
    }

    // Ends the operation. When sealing, this completes the tag; when opening, it compares the tag
    // and returns false if the text, nonce or key doesn't match. GCM writes no more bytes here.
    bool Finish() {
        unsigned char none[AUTH_TAG_SIZE];
        int size = 0;
        return EVP_CipherFinal_ex(context.get(), none, &size) == 1;
    }

    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context{EVP_CIPHER_CTX_new(),
                                                                             EVP_CIPHER_CTX_free};
};

[[noreturn]] void ThrowLastError(const fs::path& path) {
    throw std::system_error(errno, std::generic_category(), path.string());
}

/// Creates the key file, either completely or not at all. Never replaces an existing one, since another
/// program may have created and used it in the meantime.
void CreateKey(const fs::path& path) {
    fs::create_directories(path.parent_path());
    const std::string key = Random(KEY_SIZE);
    // In the same folder as the key, because a hard link can't lead to another file system.
    std::string aside = path.string() + ".XXXXXX";
    const int file = mkostemp(aside.data(), O_CLOEXEC);
    if (file < 0) ThrowLastError(path);
    const bool isWritten =
        write(file, key.data(), key.size()) == static_cast<ssize_t>(key.size()) && fsync(file) == 0;
    // `link` fails if the name exists, where a rename would replace the file. EEXIST counts as
    // success: `Key` reads the file afterwards and so uses the key that was there first.
    const bool isPlaced = isWritten && (link(aside.c_str(), path.c_str()) == 0 || errno == EEXIST) &&
                          engine::SyncToDisk(path.parent_path());
    // Saved because `close` and `unlink` may change `errno`.
    const int why = errno;
    close(file);
    unlink(aside.c_str());
    errno = why;
    if (!isPlaced) ThrowLastError(path);
}

/// Renames a damaged key file. A damaged key can't open anything, and would prevent new secrets from being
/// sealed.
void SetAsideDamagedKey(const fs::path& path) {
    const std::optional<std::string> key = engine::ReadFile(path);
    if (key && key->size() != KEY_SIZE) fs::rename(path, path.string() + ".damaged");
}

}  // namespace

std::string FileKeyStore::Seal(std::string_view text) {
    // GCM needs a new nonce for each text under the same key. Sealing a text twice therefore gives
    // different strings.
    const std::string nonce = Random(NONCE_SIZE);
    Cipher cipher(Key(true), nonce, true);
    const std::string hidden = cipher.Run(text);
    std::string authTag(AUTH_TAG_SIZE, '\0');
    Require(cipher.Finish() && EVP_CIPHER_CTX_ctrl(cipher.context.get(), EVP_CTRL_GCM_GET_TAG, AUTH_TAG_SIZE,
                                                   authTag.data()) == 1,
            "the cipher failed");
    // A text of 5 bytes gives 12 + 16 + 5 = 33 bytes before encoding.
    return std::string(SEALED_PREFIX) + Base64::Encode(nonce + authTag + hidden);
}

std::string FileKeyStore::Open(std::string_view sealed) {
    Require(IsSealed(sealed), "this string isn't sealed");
    const std::string bytes = Base64::Decode(sealed.substr(SEALED_PREFIX.size()));
    // Also catches text that can't be decoded, as that gives an empty string. Exactly 28 bytes are
    // valid and stand for an empty text.
    Require(bytes.size() >= NONCE_SIZE + AUTH_TAG_SIZE, "the sealed string is damaged");
    std::string authTag = bytes.substr(NONCE_SIZE, AUTH_TAG_SIZE);
    // The cipher reads only the first 12 bytes as the nonce. No key is created here, since a new
    // one couldn't open anything.
    Cipher cipher(Key(false), bytes, false);
    std::string text = cipher.Run(std::string_view(bytes).substr(NONCE_SIZE + AUTH_TAG_SIZE));
    // The text is already decrypted but not yet verified. It may only be returned after `Finish`
    // has checked the tag, which must be set before.
    Require(
        EVP_CIPHER_CTX_ctrl(cipher.context.get(), EVP_CTRL_GCM_SET_TAG, AUTH_TAG_SIZE, authTag.data()) == 1 &&
            cipher.Finish(),
        "the sealed string is damaged or belongs to another key");
    return text;
}

std::string FileKeyStore::Key(bool mayCreate) {
    const std::lock_guard lock(_sync);
    if (!_key.empty()) return _key;
    if (mayCreate) {
        SetAsideDamagedKey(_keyFile);
        if (!fs::exists(_keyFile)) CreateKey(_keyFile);
    }
    std::string error;
    _key = engine::ReadFile(_keyFile, &error).value_or("");
    if (!error.empty()) throw std::runtime_error(error);
    if (_key.size() == KEY_SIZE) return _key;
    // Otherwise the next call would take the invalid key for a loaded one and return it.
    _key.clear();
    throw std::runtime_error(_keyFile.string() + ": this file doesn't contain a valid key");
}

}  // namespace platform
