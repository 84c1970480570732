/*
 * Opens the account panels over the home screen at two screen sizes and in three languages, and
 * reports each layout flaw as a test failure. For each panel the order is open, check, close, so
 * that the next one is again opened from the home screen. A flaw doesn't end the test, so one run
 * can report several panels and languages.
 */
#include "framework/core/Format.h"
#include "tests/client/account/AccountFixture.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

class AccountLayoutTest : public AccountFixture {
protected:
    /// Looks for flaws in a panel that was opened over the home screen, and saves a screenshot.
    void Check(PanelType panel, const std::string& state = "") {
        const std::string language = GameServices::LocalData()->preferredLanguage.Get();
        const std::string name = std::string(engine::EnumName(panel)) + state;
        driver->Wait(0.5f);
        for (const std::string& flaw :
             engine::FindFlaws(PanelsManager::GetShowedPanel<GamePanel>(panel)->Owner()))
            ADD_FAILURE() << name << " in " << language << ": " << flaw;
        // The name holds the state, language and screen height, so no picture overwrites another,
        // for example Settings_de_1280.png and Settings_de_2340.png.
        driver->SavePicture(testing::TempDir() +
                            framework::SafeFormat("{0}_{1}_{2}.png", name, language, screen.y));
    }
    void Close(PanelType panel) {
        PanelsManager::GetShowedPanel<GamePanel>(panel)->ForceClose();
        driver->Wait(0.5f);
    }
};

TEST_F(AccountLayoutTest, EverythingFitsInEveryLanguage) {
    for (const int height : {1280, 2340}) {
        screen = {height == 1280 ? 720 : 1080, height};
        // Starts the game again after the change of screen size. The language is changed later
        // without a restart.
        GoHome();
        for (const char* const language : {"en", "de", "pl"}) {
            GameServices::LocalData()->preferredLanguage.Set(language);
            for (const PanelType panel :
                 {PanelType::Settings, PanelType::LanguagePanel, PanelType::AccountManagement,
                  PanelType::ChangePlayerName, PanelType::RateUsPopup}) {
                Open(panel);
                Check(panel);
                Close(panel);
            }
            Open(PanelType::EditPlayer);
            Check(PanelType::EditPlayer);
            driver->Tap("EditPlayer/Window/Content/Change");
            // The same panel is checked a second time while the name is being edited, because its
            // layout differs then.
            Check(PanelType::EditPlayer, "Typing");
            Close(PanelType::EditPlayer);
        }
    }
}

}  // namespace
}  // namespace client
