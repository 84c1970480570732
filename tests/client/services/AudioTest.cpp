/*
 * Checks which music plays on which screen, how popups change the parameters of the sound, and
 * that buttons and switches are heard. The music's name comes from the AudioManager in the scene,
 * the parameters from the engine's audio. Open waits until a panel is really shown, since reading
 * the sound earlier could still give that of the previous screen.
 */
#include "client/core/PanelsManager.h"
#include "client/services/AudioManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class MusicTest : public GameOnDevice {
protected:
    const std::string& Music() { return driver->GetScene().FindFirst<AudioManager>()->CurrentMusicName(); }
    void Open(PanelType panel) {
        PanelsManager::Show(panel);
        Until([panel] { return PanelsManager::GetShowedPanel<GamePanel>(panel) != nullptr; });
        driver->Wait(0.5f);
    }
};

TEST_F(MusicTest, ChangesWithScreensButNotWithPopups) {
    Start();
    driver->Step(2);
    EXPECT_EQ(Music(), "music/loading");
    EnterHome();
    EXPECT_EQ(Music(), "music/home");

    driver->Tap("Fight/Go");
    Until([] { return PanelsManager::GetShowedPanel<GamePanel>(PanelType::Battle) != nullptr; });
    driver->Wait(0.5f);
    EXPECT_EQ(Music(), "music/battle");
    Open(PanelType::Settings);
    EXPECT_EQ(Music(), "music/battle");
    driver->PressBack();
    driver->Wait(0.5f);
    EXPECT_EQ(Music(), "music/battle");
    Open(PanelType::Main);
    EXPECT_EQ(Music(), "music/home");

    const auto& audio = driver->Get<engine::Audio>();
    // The panel sets its parameter to 1 while it is on top. It is closed before the next one
    // opens, because two of the panels share "hiddenFight" and the second must start from 0.
    for (const auto& [panel, parameter] : {std::pair(PanelType::LevelUp, "levelUp"),
                                           {PanelType::RewardsPopup, "rewards"},
                                           {PanelType::ChestOpeningPanel, "chest"},
                                           {PanelType::CritAttack, "hiddenFight"},
                                           {PanelType::GiftSend, "hiddenFight"}}) {
        Open(panel);
        EXPECT_EQ(audio.ValueOf(parameter), 1);
        PanelsManager::GetShowedPanel<GamePanel>(panel)->ForceClose();
        driver->Wait(1);
        EXPECT_EQ(audio.ValueOf(parameter), 0) << "the panel below is on top again";
    }
}

TEST_F(MusicTest, FightStaysMutedWhileAPopupCoversTheGifts) {
    Start();
    EnterHome();
    Open(PanelType::GiftSend);
    // The gifts are no longer on top now, yet the parameter must stay at 1 because their panel is
    // still open below.
    Open(PanelType::RateUsPopup);
    EXPECT_EQ(driver->Get<engine::Audio>().ValueOf("hiddenFight"), 1);
}

TEST_F(MusicTest, ButtonsAndSwitchesPlaySounds) {
    Start();
    EnterHome();
    Open(PanelType::Settings);
    // The emitters are told apart by their order below "Audio": the close button uses the second
    // and the music switch the third.
    const auto sounds = driver->Find("Audio").GetAllInChildren<engine::AudioEmitter>();
    driver->Wait(1);
    driver->Tap("Music/Toggle");
    EXPECT_FALSE(sounds[1]->IsPlaying());
    EXPECT_TRUE(sounds[2]->IsPlaying());
    driver->Tap("Settings/Window/Close");
    EXPECT_TRUE(sounds[1]->IsPlaying());
}

}  // namespace
}  // namespace client
