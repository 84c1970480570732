/*
 * Checks how texts are chosen from the server's strings and the built-in ones, with German as the
 * preferred language. The fixture registers its own Localization, settings and warehouse as
 * services. A test changes the server texts by replacing a subtree of the warehouse, and the next
 * translation already uses it.
 */
#include "client/core/Localization.h"

#include "client/core/GameServices.h"
#include "framework/databinding/Root.h"
#include "framework/localdata/JsonFileLocalDataStorage.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/GameDataWarehouse.h"
#include "platform/keystore/FileKeyStore.h"
#include "tests/framework/ui/UiFixture.h"

namespace client {
namespace {

using framework::ILocalization;

class LocalizationTest : public framework::UiFixture {
protected:
    LocalizationTest() {
        GameServices::RemoveService<ILocalization>();
        GameServices::AddService<ILocalization>(&texts);
        GameServices::AddService<game::LocalDataManager>(&settings);
        GameServices::AddService<game::model::GameDataWarehouse>(&warehouse);
        texts.Initialize(services.Logger());
        settings.preferredLanguage.Set("DE");
    }
    // Runs before the members are destroyed, so the services never point to a dead object.
    ~LocalizationTest() override {
        GameServices::RemoveService<game::model::GameDataWarehouse>();
        GameServices::RemoveService<game::LocalDataManager>();
        GameServices::RemoveService<ILocalization>();
    }

    // Declaration order matters here: settings takes references to storage and keys, so both must
    // be built first.
    framework::ServiceLocator& services = *framework::Services::Core();
    platform::FileKeyStore keys{folder.path / "key"};
    framework::JsonFileLocalDataStorage storage{services, "TEST", "settings.dat"};
    game::LocalDataManager settings{services.Logger(), storage, keys, &services.EventsHub()};
    game::model::GameDataWarehouse warehouse;
    Localization texts;
};

TEST_F(LocalizationTest, ServerTextsTakePrecedenceAndEnglishIsTheFallback) {
    EXPECT_EQ(texts.Translate("T_BOTH"), "eingebaut");
    // T_BOTH has only an English server text, yet that beats the built-in German "eingebaut".
    // T_LOCAL has an empty English text and a French one, neither of which is used, so the
    // built-in "Gilde" remains.
    warehouse.Data().staticClientStrings = framework::ReadTree<game::model::StaticClientStrings>(
        R"({"T_BOTH": {"en": "from the server"}, "T_LOCAL": {"en": "", "fr": "guilde"}})");
    const framework::FormatArgument numbers[] = {1, 2};
    EXPECT_EQ(texts.Translate("T_BOTH"), "from the server");
    EXPECT_EQ(texts.Translate("T_LOCAL"), "Gilde");
    EXPECT_EQ(texts.Translate("T_ENGLISH", numbers), "1 of 2");
    // One argument for two placeholders leaves the whole text unformatted, and the check of
    // Problems below shows that nothing is logged for it.
    EXPECT_EQ(texts.Translate("T_ENGLISH", std::span(numbers, 1)), "{0} of {1}");
    EXPECT_EQ(Problems(), "");

    EXPECT_EQ(texts.Translate("T_NOWHERE"), "T_NOWHERE");
    EXPECT_NE(Problems().find("There is no translation for tag: T_NOWHERE"), std::string::npos);
    std::string result;
    // In test mode a missing tag counts as translated and yields "###", while an empty tag still
    // fails.
    texts.SetTestMode(true);
    EXPECT_TRUE(texts.TryTranslate(result, "T_NOWHERE"));
    EXPECT_EQ(result, "###");
    EXPECT_FALSE(texts.TryTranslate(result, ""));
}

// An unknown tag such as T_NO-2 loses its braces and stays as plain text. Of three braces on each
// side, the inner two are consumed and the outer one is kept. Single braces, a tag with a space
// and an empty pair are left as they are.
TEST_F(LocalizationTest, ReplacesTagsInServerMessages) {
    EXPECT_EQ(
        Localization::ReplaceServerTags("{{T_LOCAL}} {{T_NO-2}} {{{T_LOCAL}}} {T_LOCAL} {{T LOCAL}} {{}}"),
        "Gilde T_NO-2 {Gilde} {T_LOCAL} {{T LOCAL}} {{}}");
}

}  // namespace
}  // namespace client
