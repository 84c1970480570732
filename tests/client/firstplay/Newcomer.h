#pragma once

#include "client/core/PanelsManager.h"
#include "client/tutorial/TutorialManager.h"
#include "engine/canvas/InputField.h"
#include "framework/ui/TutorialMarker.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {

/// Plays like somebody who has never seen the game: taps where the hand or the frame points and, if nothing
/// points anywhere, tries what players find by themselves. The test fails if the element that the tutorial
/// points at can't be tapped. STRIPS=DIR saves screenshots of the taps.
class Newcomer : public GameOnDevice {
public:
    enum class Habit {
        LooksFirst,
        TapsTwice,
        /// Taps about three times a second at the place that was pointed at last.
        TapsOn,
    };

protected:
    /// The points for three swords in a training on this server.
    static constexpr std::int64_t STRENGTH = 250;

    /// `seed` selects the server's response style, such as whether it sends the status or the data first.
    explicit Newcomer(std::uint32_t seed = 0, std::int64_t trainingStrength = STRENGTH)
        : GameOnDevice({.seed = 3,
                        .now = 1'800'000'000,
                        .files = DELIVERY_FOLDER "/server",
                        .hasTutorial = true,
                        .trainingStrength = trainingStrength},
                       seed) {}

    /// Starts the game on a device that already has an account. `step` is the one that the server has saved,
    /// or 0 for a new player.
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

    /// Plays until this step has begun or, for -1, until the tutorial is over.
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
        driver->SavePicture(std::filesystem::path(folder) / (number + "-" + what + ".png"), true);
    }

    const framework::TutorialTag* PointedAt() {
        for (const char* const path : {"Tutorial/Hand", "Tutorial/Frame"})
            for (engine::Node* const node : driver->FindAll(path))
                if (const auto* const marker = node->Get<framework::TutorialMarker>();
                    marker && marker->CurrentTag())
                    return marker->CurrentTag();
        return nullptr;
    }

    /// Does what every player finds without help: closes popups, rolls the dice, enters a name, joins a
    /// guild. Returns false if there is nothing to do.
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
                // Something has appeared under the finger. If nothing points anywhere, players just try
                // again.
            }
            return true;
        }
        return false;
    }

    static bool CanTap(const engine::Node& node) {
        return engine::FindObstacle(node, engine::MiddleOnScreen(node), engine::TouchKind::Tap).empty();
    }

    /// Returns how many of these items the server has given the player.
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

    /// The player's id on the server.
    std::int64_t playerId = 0;
    Habit habit = Habit::LooksFirst;

private:
    /// The longest time for one step: a minute and a half.
    static constexpr int MOST_FRAMES = 90 * 60;
    /// How long it takes players to notice the hand, and to try something if there is none.
    static constexpr int LOOKING_FRAMES = 30;
    static constexpr int WONDERING_FRAMES = 60;
    static constexpr int HASTY_FRAMES = 18;
    /// The time between the halves of a double tap.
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
                // A late response to the last tap may end the step while the finger comes down.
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

    /// The second half of a double tap. It mustn't skip what the first half has opened, as the player hasn't
    /// read that yet.
    void TapAgain() {
        driver->Step(DOUBLE_TAP_FRAMES);
        const int step = Step();
        const std::string tag = step < 0 ? "" : GameServices::TutorialManager()->CurrentStep()->tag;
        driver->TapAt(_place);
        driver->Step(2);
        if (tag.ends_with("next_dialogue") || tag == "tutorial_guild_master_message")
            EXPECT_EQ(Step(), step) << "a message is skipped";
        if (step == LAST_STEP)
            EXPECT_EQ(GameServices::GetService<PanelsManager>()->BackStack().back(),
                      PanelType::ChooseGuildPanelV2)
                << "the second tap has opened something below the message";
    }

    /// Looks for unreadable texts, and for controls that are too small or overlap, on the panel and in the
    /// guild master's message in front of it. Also checks that the frame around a button isn't cut off.
    void LookForFlaws(int step) {
        const auto look = [&](engine::Node& node) {
            for (const std::string& flaw : engine::FindFlaws(node))
                // Ignore the points that pop up when somebody scores, as they are only visible for a moment.
                if (flaw.find(".Pop.") == std::string::npos) ADD_FAILURE() << "step " << step << ": " << flaw;
        };
        const auto* const panels = GameServices::GetService<PanelsManager>();
        if (const auto stack = panels->BackStack(); !stack.empty())
            if (const auto* const panel = panels->FindCurrentPanel(stack.back())) look(panel->Owner());
        for (engine::Node* const bubble : driver->FindAll("Tutorial/GuildMasterMessage")) look(*bubble);
        const float edge = driver->Find("Canvas/Tutorial").WorldBounds().Min().y;
        for (const engine::Node* const line : driver->FindAll("Frame/Line"))
            EXPECT_GT(line->WorldBounds().Min().y, edge - 0.1f)
                << "step " << step << ": the frame is cut off";
    }

    /// Counts the frames, to advance the server's clock together with the game's.
    int _frames = 0;
    int _lastStep = -1;
    int _looked = 0;
    engine::Vec2 _place;
    int _idle = 0;
    int _pictures = 0;
};

}  // namespace client
