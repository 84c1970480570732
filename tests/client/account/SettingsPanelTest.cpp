/*
 * Drives the settings panel by taps and checks what each tap changes: the volumes of two sound
 * groups, the mail opened for support, and the language of the panels that are open. Volumes come
 * straight from the engine's audio service, and texts from the labels in the scene. Open, GoHome
 * and WaitFor come from the fixture and bring the game to the screen that a check needs.
 */
#include <set>

#include "engine/audio/Audio.h"
#include "engine/canvas/Label.h"
#include "tests/client/account/AccountFixture.h"

namespace client {
namespace {

class SettingsPanelTest : public AccountFixture {
protected:
    /// All texts, but without digits, because numbers change with time.
    std::multiset<std::string> Texts() {
        // A multiset ignores the order in which labels are found but keeps repeated texts, so two
        // screens are equal only if each text occurs equally often in both.
        std::multiset<std::string> texts;
        for (const engine::Label* const label : driver->GetScene().FindAll<engine::Label>()) {
            // The digits are erased from a copy: "ID 1001" is compared as "ID ", while the label
            // itself stays as it is.
            std::string text = label->Text();
            std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });
            texts.insert(text);
        }
        return texts;
    }
    float VolumeOf(const char* group) { return driver->Get<engine::Audio>().VolumeOf(group); }
};

TEST_F(SettingsPanelTest, MusicAndSoundsAreSwitchedSeparatelyAndMusicStaysOffAfterARestart) {
    Open(PanelType::Settings);
    EXPECT_EQ(VolumeOf("music"), 1);
    driver->Tap("Music/Toggle");
    EXPECT_EQ(VolumeOf("music"), 0);
    EXPECT_EQ(VolumeOf("effects"), 1);

    GoHome();
    EXPECT_EQ(VolumeOf("music"), 0);
    Open(PanelType::Settings);
    // This second tap on the music toggle brings music from 0 back to 1. The first tap on the
    // sound toggle takes effects from 1 to 0.
    driver->Tap("Music/Toggle");
    driver->Tap("Sound/Toggle");
    EXPECT_EQ(VolumeOf("music"), 1);
    EXPECT_EQ(VolumeOf("effects"), 0);
}

TEST_F(SettingsPanelTest, OpensTheSupportMailAndTheLanguageAndAccountPanels) {
    Open(PanelType::Settings);
    EXPECT_EQ(driver->Text("Player/Id"), "ID 1001");
    driver->Tap("Help");
    ASSERT_EQ(system->opened.size(), 1u);
    EXPECT_NE(system->opened[0].find("mailto:"), std::string::npos);
    EXPECT_NE(system->opened[0].find("1001"), std::string::npos);

    driver->Tap("Ways/Language");
    WaitFor(PanelType::LanguagePanel);
    driver->Tap("Deutsch");
    driver->Step(2);
    EXPECT_EQ(driver->Text("LanguagePanel/Window/Ribbon"), "Sprache");
    // The settings panel is still open behind the language panel and has to change its title
    // without being opened again.
    EXPECT_EQ(driver->Text("Settings/Window/Ribbon"), "Optionen");
    driver->Tap("LanguagePanel/Window/Close");
    driver->Wait(0.5f);
    driver->Tap("Konto");
    WaitFor(PanelType::AccountManagement);
}

TEST_F(SettingsPanelTest, ChangingTheLanguageUpdatesEverythingThatIsOpen) {
    for (const char* const screen : {"BottomMenu/Shop", "BottomMenu/Guild"}) {
        SCOPED_TRACE(screen);
        const auto open = [&] {
            driver->Tap(screen);
            driver->Wait(0.5f);
            Open(PanelType::Settings);
            Open(PanelType::LanguagePanel);
        };
        GoHome();
        open();
        driver->Tap("Deutsch");
        driver->Wait(1.5f);
        const std::multiset<std::string> changed = Texts();
        // The second pass begins in German and opens the same panels. If a label had kept its old
        // language during the switch, the two collections would differ.
        GoHome("de");
        open();
        driver->Wait(1.5f);
        EXPECT_EQ(changed, Texts());
    }
}

}  // namespace
}  // namespace client
