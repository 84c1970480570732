/*
 * Opens panels from the guild screens in three languages on two screen sizes and reports their
 * layout flaws. The test starts the game for a screen size, then switches the language and hands
 * each panel with its config to CheckPanel. That helper waits for the content, searches for flaws,
 * saves a picture and closes the panel before the next one opens.
 */
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/notices/ConfirmPanel.h"
#include "client/notices/QmarkPanel.h"
#include "framework/core/Format.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

class GuildLayoutTest : public GameOnDevice {
protected:
    /// Opens a panel, waits until it shows `content`, and looks for layout flaws.
    template <class TConfig>
    void CheckPanel(PanelType type, const TConfig& config, const std::string& content,
                    const std::function<void()>& use = {}) {
        PanelsManager::Show(type, config);
        Until([&] { return driver->Sees(content); });
        driver->Wait(0.6f);
        // The name ends in language and height, as in _de_2340, so pictures from the loops below
        // don't overwrite each other.
        const std::string name =
            framework::SafeFormat("{0}_{1}_{2}", engine::EnumName(type),
                                  GameServices::LocalData()->preferredLanguage.Get(), screen.y);
        auto& panel = *PanelsManager::GetShowedPanel<GamePanel>(type);
        // ADD_FAILURE doesn't end the test, so one run also reports the flaws of the remaining
        // panels and languages.
        for (const std::string& flaw : engine::FindFlaws(panel.Owner()))
            ADD_FAILURE() << name << ": " << flaw;
        // Runs after the search for flaws, so whatever it changes shows up only in the picture.
        if (use) use();
        driver->SavePicture(testing::TempDir() + name + ".png");
        panel.ForceClose();
        driver->Wait(0.5f);
    }
};

TEST_F(GuildLayoutTest, PanelsFitInEveryLanguage) {
    for (const int height : {1280, 2340}) {
        // The size has to be set before Start. 720 x 1280 is 16:9, and 1080 x 2340 is a much
        // longer 19.5:9.
        screen = {height == 1280 ? 720 : 1080, height};
        Start();
        Until([this] { return driver->Sees("PlayerName"); });
        driver->Wait(0.5f);
        for (const char* const language : {"en", "de", "pl"}) {
            GameServices::LocalData()->preferredLanguage.Set(language);
            CheckPanel(PanelType::GuildKicked, 0, "Kettle Brigade");
            CheckPanel(PanelType::GuildSearch, GuildSearchPanelConfig{.tapToClose = true}, "Kettle Brigade",
                       [this] { driver->Tap(*driver->FindAll("Guild/Numbers/Power").at(0)); });
            CheckPanel(PanelType::ChooseGuildPanelV2, GuildSearchPanelConfig(), "Kettle Brigade");
            CheckPanel(PanelType::GuildJoin, GuildJoinPanelConfig{.guildId = 18}, "Answer/Join");
            CheckPanel(PanelType::Confirm,
                       ConfirmPanelConfig{.translationTag = "T_ACCOUNT_ALREADY_EXISTS_WARNING"},
                       "Buttons/Yes");
            CheckPanel(PanelType::QmarkPanel, QmarkPanelConfig{.tag = "T_GUILD_LEVEL_INFO"}, "QmarkPanel");
        }
    }
}

}  // namespace
}  // namespace client
