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

    /// The login as a new run finds it, or with another key.
    LocalDataSetting<Text>& Start(const std::filesystem::path& keyFile) {
        locator->Tick();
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
        locator->Tick();
        return engine::ReadFile(folder.path / "vorlith/storage.dat").value_or("");
    }

    const std::filesystem::path key = folder.path / "keys/key";
    std::optional<JsonFileLocalDataStorage> storage;
    std::optional<platform::FileKeyStore> keys;
    std::optional<SealedLocalDataStorage> sealed;
    std::optional<LocalDataGroup> group;
};

TEST_F(SealedSettingsTest, TheLoginIsNeverReadableInAFile) {
    Start(key).Set("secret-login");
    const std::string file = ReadText();
    EXPECT_NE(file.find("\"QXPLAYER__token\": \"sealed:1:"), std::string::npos);
    EXPECT_EQ(file.find("secret"), std::string::npos);
    struct stat status;
    ASSERT_EQ(stat(key.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);

    EXPECT_EQ(Start(key).Get(), "secret-login");
    Start(key).Set("secret-login");
    EXPECT_EQ(ReadText(), file) << "the same login costs no writing";

    Start(key).Set("");
    EXPECT_NE(ReadText().find("\"QXPLAYER__token\": \"\""), std::string::npos);
    EXPECT_EQ(Start(key).Get(), std::nullopt);

    storage->Save("PLAYER__token", std::string("secret-of-old"));
    EXPECT_EQ(Start(key).Get(), "secret-of-old");
    EXPECT_EQ(ReadText().find("secret"), std::string::npos) << "sealed as soon as it is read";
    EXPECT_EQ(Start(key).Get(), "secret-of-old");
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);
}

TEST_F(SealedSettingsTest, ABrokenKeyStoreLosesAndRevealsNothing) {
    Start(key).Set("secret-1");
    const std::string file = ReadText();

    const std::filesystem::path noKey = folder.path / "bad";
    ASSERT_TRUE(engine::WriteFile(noKey, "no key"));
    auto& token = Start(noKey);
    EXPECT_EQ(token.Get(), std::nullopt);
    token.Set("secret-2");
    EXPECT_EQ(token.Get(), "secret-2") << "for this run";
    EXPECT_EQ(ReadText(), file);
    EXPECT_EQ(Start(key).Get(), "secret-1");

    std::string changed = keys->Seal("secret-3");
    EXPECT_EQ(keys->Open(changed), "secret-3");
    char& character = changed[changed.size() - 6];
    character = character == 'A' ? 'B' : 'A';
    EXPECT_ANY_THROW(keys->Open(changed));
    EXPECT_ANY_THROW(keys->Open("sealed:1:"));
    EXPECT_ANY_THROW(keys->Open("sealed:1:?"));
    EXPECT_EQ(ReadLog().find("secret"), std::string::npos);
}

}  // namespace
}  // namespace framework
