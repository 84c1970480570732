#pragma once

#include "client/core/PanelsManager.h"
#include "client/tutorial/TutorialManager.h"
#include "engine/canvas/InputField.h"
#include "framework/ui/TutorialMarker.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {

/// Plays as somebody who has never seen the game: taps where the hand or the frame points, and rolls the dice
/// when nobody points anywhere. What can't be tapped there ends the test. STRIPS=DIR saves a picture of each
/// tap.
class Newcomer : public GameOnDevice {
public:
    enum class Habit {
        LooksFirst,
        TapsTwice,
        /// Three times a second, always at the place that was pointed at last.
        TapsOn,
    };

protected:
    /// What three swords bring in a training of this server.
    static constexpr std::int64_t STRENGTH = 250;

    /// The server's habit comes from the seed.
    explicit Newcomer(std::uint32_t seed = 0, std::int64_t trainingStrength = STRENGTH)
        : GameOnDevice({.seed = 3,
                        .now = 1'800'000'000,
                        .files = DELIVERY_FOLDER "/server",
                        .hasTutorial = true,
                        .trainingStrength = trainingStrength},
                       seed) {}

    /// A start on a device that knows the player, whom the server has at this step; 0 for a new one.
    void ComeBack(int step) {
        Start();
        Join(step);
    }
    void Join(int step) {
        server.With([this, step](server::World& world) {
            server::Player& player = world.CreatePlayer();
            playerId = player.id;
            if (step > 0)
                world.Change(
                    player,
                    server::Json::Object(
                        {{"tutorial", server::Json::Object({{"ret_to_step", step}, {"tut_ver", 14}})}}));
            GameServices::LocalData()->privacyPolicyAccepted.Set(true);
            GameServices::LocalData()->token.Set(player.token);
        });
        Until([] { return GameServices::IsAnyTutorialActive(); });
    }

    static int Step() {
        return GameServices::IsAnyTutorialActive() ? GameServices::TutorialManager()->CurrentStepIndex() : -1;
    }

    /// Until this step has begun, or the tutorial is over for -1.
    void PlayUntil(int step, Where where = Where::current()) {
        int frames = 0;
        const auto isThere = [&] { return step < 0 ? Step() < 0 : Step() >= step; };
        while (!isThere()) {
            const int before = Step();
            if (step >= 0 && before < 0)
                GiveUp(where, "the tutorial ended before step " + std::to_string(step));
            Act();
            driver->Step(1);
            if (++_frames % 60 == 0) server.With([](server::World& world) { world.Advance(1); });
            std::this_thread::sleep_for(std::chrono::microseconds(300));
            frames = Step() == before ? frames + 1 : 0;
            if (frames >= MOST_FRAMES)
                GiveUp(where, "stuck at step " + std::to_string(before) + " " +
                                  GameServices::TutorialManager()->CurrentStep()->name);
        }
    }

    void Picture(const std::string& what) {
        const char* const folder = std::getenv("STRIPS");
        if (!folder) return;
        const std::string number = std::to_string(10000 + ++_pictures).substr(1);
        driver->SavePicture(std::filesystem::path(folder) / (number + "-" + what + ".png"));
    }

    const framework::TutorialTag* PointedAt() {
        for (const char* const path : {"Tutorial/Hand", "Tutorial/Frame"})
            for (engine::Node* const node : driver->FindAll(path))
                if (const auto* const marker = node->Get<framework::TutorialMarker>();
                    marker && marker->CurrentTag())
                    return marker->CurrentTag();
        return nullptr;
    }

    /// What every player finds alone: popups are closed, dice rolled, names typed, guilds joined.
    bool ActAlone(int step) {
        const auto fields = driver->FindAll("ChangePlayerName/Window/Content/Name");
        if (!fields.empty() && fields.front()->Get<engine::InputField>()->Text() != "Nia") {
            driver->TapAt(engine::MiddleOnScreen(*fields.front()));
            driver->PressKey(engine::Key::A, false, true);
            driver->Send({.kind = engine::InputKind::Text, .text = "Nia"});
            return true;
        }
        for (const char* const path :
             {"Accept", "Content/Guest", "ChangePlayerName/Window/Content/Confirm", "Content/Collect",
              "Buttons/Collect", "GuildJoin/Window/Content/Answer/Join",
              "GuildMasterMessage/View/Close/Button", "Spots/High", "Play/Roll", "Ways/In/Join"}) {
            const auto found = driver->FindAll(path);
            if (found.empty() || !CanTap(*found.front())) continue;
            Picture(std::to_string(step) + "-alone");
            try {
                driver->Tap(*found.front());
            } catch (const engine::DriverError&) {
                // Something came up under the finger. Where nobody points, players just try again.
            }
            return true;
        }
        return false;
    }

    static bool CanTap(const engine::Node& node) {
        return engine::FindObstacle(node, engine::MiddleOnScreen(node), engine::TouchKind::Tap).empty();
    }

    /// How many of them the server has given the player.
    std::int64_t Owned(int skin) {
        std::int64_t count = 0;
        server.With([&](server::World& world) {
            count = server::Number(
                server::At(world.FindPlayer(playerId)->own, {"player_skins", std::to_string(skin), "c"}));
        });
        return count;
    }

    static constexpr float FRAME = engine::Driver::FRAME_SECONDS;
    static constexpr int LAST_STEP = 147;
    static constexpr int JACKET = 256;
    static constexpr int SWORD = 155;
    static constexpr int KEY = 153;

    /// Who has come back.
    std::int64_t playerId = 0;
    Habit habit = Habit::LooksFirst;

private:
    /// A minute and a half.
    static constexpr int MOST_FRAMES = 90 * 60;
    /// Until the player has seen the hand, and until one who sees none tries something.
    static constexpr int LOOKING_FRAMES = 30;
    static constexpr int WONDERING_FRAMES = 60;
    static constexpr int HASTY_FRAMES = 18;
    /// Between the halves of a double tap.
    static constexpr int DOUBLE_TAP_FRAMES = 10;

    void Act() {
        const int step = Step();
        if (step != _lastStep) {
            _lastStep = step;
            if (std::getenv("STRIPS"))
                std::printf("%8.2f  %d %s\n", driver->GetEngine().GetClock().RealTime(), step,
                            GameServices::TutorialManager()->CurrentStep()->name.c_str());
        }
        const framework::TutorialTag* const tag = PointedAt();
        if (tag) _place = engine::MiddleOnScreen(tag->Rect());
        if (habit == Habit::TapsOn && ++_looked % HASTY_FRAMES == 0) driver->TapAt(_place);
        if (tag) {
            _idle = 0;
            if (habit == Habit::TapsOn || ++_looked < LOOKING_FRAMES) return;
            _looked = 0;
            Picture(std::to_string(step) + "-tap");
            LookForFlaws(step);
            try {
                driver->Tap(tag->Rect());
            } catch (const engine::DriverError&) {
                // A late answer to the last tap may lead on while the finger comes down.
                if (Step() == step) throw;
            }
            if (habit == Habit::TapsTwice) TapAgain();
            return;
        }
        if (habit != Habit::TapsOn) _looked = 0;
        if (++_idle < WONDERING_FRAMES) return;
        _idle = 0;
        ActAlone(step);
    }

    /// Nobody has read yet what the first tap has brought.
    void TapAgain() {
        driver->Step(DOUBLE_TAP_FRAMES);
        const int step = Step();
        const std::string tag = step < 0 ? "" : GameServices::TutorialManager()->CurrentStep()->tag;
        driver->TapAt(_place);
        driver->Step(2);
        if (tag.ends_with("next_dialogue") || tag == "tutorial_guild_master_message")
            EXPECT_EQ(Step(), step) << "a sentence is skipped";
        if (step == LAST_STEP)
            EXPECT_EQ(GameServices::GetService<PanelsManager>()->BackStack().back(),
                      PanelType::ChooseGuildPanelV2)
                << "it has opened what lay below the sentence";
    }

    /// What is said must be readable, on the panel as well as above it.
    void LookForFlaws(int step) {
        const auto look = [&](engine::Node& node) {
            for (const std::string& flaw : engine::FindFlaws(node))
                // Points that rise from a hero are gone at once.
                if (flaw.find(".Pop.") == std::string::npos) ADD_FAILURE() << "step " << step << ": " << flaw;
        };
        const auto* const panels = GameServices::GetService<PanelsManager>();
        if (const auto stack = panels->BackStack(); !stack.empty())
            if (const auto* const panel = panels->FindCurrentPanel(stack.back())) look(panel->Owner());
        for (engine::Node* const bubble : driver->FindAll("Tutorial/GuildMasterMessage")) look(*bubble);
    }

    /// The server's clock keeps pace with the game's.
    int _frames = 0;
    int _lastStep = -1;
    int _looked = 0;
    engine::Vec2 _place;
    int _idle = 0;
    int _pictures = 0;
};

}  // namespace client
