/*
 * Checks that a login kept in a sealed setting reaches the disk only in encrypted form, and what
 * happens when its key is absent, damaged or different. Start plays a restart by rebuilding the
 * storage, key store, sealed storage and group over the same folder. ReadText then shows what is
 * really in the file. Some tests also search the log for the secret.
 */
#include <sys/stat.h>

#include "engine/core/Files.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "framework/localdata/LocalDataGroup.h"
#include "framework/localdata/SealedLocalDataStorage.h"
#include "platform/keystore/FileKeyStore.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

using Text = std::optional<std::string>;

class SealedSettingsTest : public ServicesFixture {
protected:
    SealedSettingsTest() { Create(); }

    /// Simulates a restart with this key, and returns the setting that holds the login.
    LocalDataSetting<Text>& Start(const std::filesystem::path& keyFile) {
        // The group uses both storages, and the sealed storage uses the plain one and the keys, so
        // users go before what they use. A setting returned by an earlier Start is destroyed here
        // and must not be used again.
        group.reset();
        sealed.reset();
        storage.reset();
        storage.emplace(*locator, "QX", "storage.dat");
        keys.emplace(keyFile);
        sealed.emplace(locator->Logger(), *storage, *keys);
        group.emplace(locator->Logger(), "PLAYER", *storage);
        return group->CreateIn<Text>(*sealed, "token");
    }
    std::string ReadText() {
        // Without this, the file could still lack the latest change.
        storage->Flush();
        return engine::ReadFile(folder.path / "vorlith/storage.dat").value_or("");
    }

    const std::filesystem::path key = folder.path / "keys/key";
    std::optional<JsonFileLocalDataStorage> storage;
    std::optional<platform::FileKeyStore> keys;
    std::optional<SealedLocalDataStorage> sealed;
    std::optional<LocalDataGroup> group;
};

TEST_F(SealedSettingsTest, LoginIsNeverStoredUnencrypted) {
    Start(key).Set("secret-login");
    const std::string file = ReadText();
    // The stored name joins the prefix QX, the group PLAYER, two underscores and the tag token.
    EXPECT_NE(file.find("\"QXPLAYER__token\": \"sealed:1:"), std::string::npos);
    EXPECT_EQ(file.find("secret"), std::string::npos);
    struct stat status;
    ASSERT_EQ(stat(key.c_str(), &status), 0);
    // Only the owner may read or write the key file.
    EXPECT_EQ(status.st_mode & 0777, 0600u);

    EXPECT_EQ(Start(key).Get(), "secret-login");
    Start(key).Set("secret-login");
    EXPECT_EQ(ReadText(), file) << "an unchanged login doesn't change the file";

    // An empty login is stored as it is, without sealing, and reads back as no login.
    Start(key).Set("");
    EXPECT_NE(ReadText().find("\"QXPLAYER__token\": \"\""), std::string::npos);
    EXPECT_EQ(Start(key).Get(), std::nullopt);

    // Saving straight to the plain storage bypasses the sealing and leaves a readable login, which
    // the next start has to accept and seal.
    storage->Save("PLAYER__token", std::string("secret-of-old"));
    EXPECT_EQ(Start(key).Get(), "secret-of-old");
    EXPECT_EQ(ReadText().find("secret"), std::string::npos) << "sealed as soon as it is read";
    EXPECT_EQ(Start(key).Get(), "secret-of-old");
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);
}

TEST_F(SealedSettingsTest, StoredLoginIsKeptWhileKeyIsMissing) {
    Start(key).Set("secret-1");
    const std::string file = ReadText();

    const std::filesystem::path away = key.string() + "-away";
    std::filesystem::rename(key, away);
    // A folder in place of the key file prevents both reading the key and creating a new one
    // there.
    std::filesystem::create_directories(key);
    auto& token = Start(key);
    EXPECT_EQ(token.Get(), std::nullopt);
    token.Set("secret-2");
    EXPECT_EQ(token.Get(), "secret-2") << "kept in memory for this run";
    // The new login can't be sealed, so the file keeps the old one. Overwriting it would lose
    // secret-1 for good.
    EXPECT_EQ(ReadText(), file);
    EXPECT_EQ(Start(key).Get(), std::nullopt);

    // Works because the folder is empty, and frees the path for the real key.
    std::filesystem::remove(key);
    std::filesystem::rename(away, key);
    // Created anew without a restart, so the same key store has to notice that the key has
    // returned.
    auto& again = group->CreateIn<Text>(*sealed, "token");
    EXPECT_EQ(again.Get(), "secret-1") << "found as soon as the key is back";
    again.Set("secret-3");
    EXPECT_EQ(Start(key).Get(), "secret-3");
    // The text that couldn't be opened was set aside under its own name, still sealed, and opens
    // again with the returned key.
    EXPECT_EQ(keys->Open(storage->LoadText("PLAYER__token_unopened").value()), "secret-1");
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);
}

TEST_F(SealedSettingsTest, LoginIsNotMissingAfterLoggingOut) {
    Start(key).Set("secret-1");
    // Another path means another key, so the stored text can't be opened.
    auto& token = Start(folder.path / "keys/other");
    EXPECT_EQ(token.Get(), std::nullopt);
    EXPECT_TRUE(sealed->HasUnopened(token.Tag()));
    // Logging out on purpose settles the matter, and nothing counts as unopened any more.
    token.Set("");
    EXPECT_FALSE(sealed->HasUnopened(token.Tag()));
}

TEST_F(SealedSettingsTest, DamagedKeyIsReplaced) {
    Start(key).Set("secret-1");
    const auto old = storage->LoadText("PLAYER__token");
    // An empty file is no usable key. A new one takes its place so that logins can be saved again,
    // and the old sealed text is put aside unchanged.
    ASSERT_TRUE(engine::WriteFile(key, ""));
    auto& token = Start(key);
    EXPECT_EQ(token.Get(), std::nullopt);
    token.Set("secret-2");
    EXPECT_EQ(Start(key).Get(), "secret-2");
    EXPECT_EQ(storage->LoadText("PLAYER__token_unopened"), old);
}

TEST_F(SealedSettingsTest, BackupsWithUnencryptedLoginAreDeleted) {
    const std::filesystem::path file = folder.path / "vorlith/storage.dat";
    // The missing closing brace makes the JSON invalid, so the storage makes a backup of the file
    // when it starts.
    constexpr const char* SEALED = "{\"QXPLAYER__token\": \"sealed:1:x\"";
    ASSERT_TRUE(engine::WriteFile(file, "{\"QXPLAYER__token\": \"secret\""));
    Start(key);
    time.Advance(1);
    ASSERT_TRUE(engine::WriteFile(file, SEALED));
    Start(key).Set("secret-1");
    ReadText();
    std::vector<std::string> copies;
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path()))
        if (entry.path().filename().string().starts_with("storage.dat_backup_"))
            copies.push_back(engine::ReadFile(entry.path()).value_or(""));
    // Both broken files were backed up, but only the copy with the sealed text may remain.
    EXPECT_EQ(copies, std::vector<std::string>{SEALED});
}

TEST_F(SealedSettingsTest, ChangedTextCannotBeOpened) {
    Start(key);
    std::string changed = keys->Seal("secret-3");
    EXPECT_EQ(keys->Open(changed), "secret-3");
    char& character = changed[changed.size() - 6];
    // Guarantees a different character whatever was there: A becomes B, and anything else becomes
    // A.
    character = character == 'A' ? 'B' : 'A';
    EXPECT_ANY_THROW(keys->Open(changed));
    EXPECT_ANY_THROW(keys->Open("sealed:1:"));
    EXPECT_ANY_THROW(keys->Open("sealed:1:?"));
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);
}

}  // namespace
}  // namespace framework
