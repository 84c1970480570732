#include <cstdlib>
#include <deque>
#include <numeric>
#include <random>
#include <set>

#include "tests/client/firstplay/Newcomer.h"

namespace client {
namespace {

using engine::InputKind;
using engine::Vec2;

/// To run the test with other seeds:
///     UNRULY_NEWCOMER_SEED=7 UNRULY_NEWCOMER_RUNS=20 client_firstplay_tests --gtest_filter='*Unruly*'
std::vector<int> Seeds() {
    const char* const first = std::getenv("UNRULY_NEWCOMER_SEED");
    const char* const runs = std::getenv("UNRULY_NEWCOMER_RUNS");
    std::vector<int> seeds(runs ? std::stoul(runs) : 1);
    std::iota(seeds.begin(), seeds.end(), first ? std::stoi(first) : 1);
    return seeds;
}

/// Returns how many points three swords bring in a training. On some servers it is half as much;
/// UNRULY_NEWCOMER_STRENGTH=125 sets that for all seeds.
std::int64_t Strength(int seed) {
    const char* const strength = std::getenv("UNRULY_NEWCOMER_STRENGTH");
    if (strength) return std::stoll(strength);
    return seed / 5 % 3 == 1 ? 125 : 250;
}

/// Follows the hand half of the time. Otherwise this player taps anywhere, leaves the game or has trouble
/// with the connection. If a step takes long, the player only follows the hand, and then the step has to end.
class UnrulyNewcomerTest : public Newcomer, public testing::WithParamInterface<int> {
protected:
    UnrulyNewcomerTest() : Newcomer(static_cast<std::uint32_t>(GetParam()), Strength(GetParam())) {
        if (GetParam() % 2 == 0) screen = {1080, 2340};
    }

    void Play() {
        Start();
        while (!IsInGuild() && !HasFailure()) {
            if (playerId != 0) _mostKeys = std::max(_mostKeys, Owned(KEY));
            if (_now - _stepBegan > PATIENCE_SECONDS)
                BehaveForAStep();
            else if (!IsLookingAround() && Happens(0.5))
                Obey();
            else
                Misbehave();
            AdvanceBoth(Happens(0.6) ? Between(0, 0.3f) : Between(0.3f, 1.2f));
        }
        EndTrouble();
        Behave([] { return Step() < 0 && PanelsManager::GetShowedPanel<GamePanel>(PanelType::Main); });
        _mostKeys = std::max(_mostKeys, Owned(KEY));
    }
    /// Returns the largest number of keys that the player has had at one time. Some players use keys to open
    /// a chest before they join a guild.
    std::int64_t MostKeys() const { return _mostKeys; }

private:
    static constexpr float PATIENCE_SECONDS = 15;
    /// Long enough for the skirmish, which takes a minute.
    static constexpr float LONGEST_STEP_SECONDS = 150;
    static constexpr std::size_t MOST_NOTES = 60;

    bool Happens(double chance) { return std::bernoulli_distribution(chance)(_random); }
    float Between(float from, float to) { return std::uniform_real_distribution(from, to)(_random); }
    template <class T>
    T OneOf(const std::vector<T>& all) {
        return all[std::uniform_int_distribution<std::size_t>(0, all.size() - 1)(_random)];
    }

    void Note(const std::string& what) {
        // Later attempts would push out the notes that show how the player got stuck.
        if (_now - _stepBegan > PATIENCE_SECONDS + 5) return;
        _notes.push_back(std::to_string(_now) + " at " + std::to_string(Step()) + ": " + what);
        if (_notes.size() > MOST_NOTES) _notes.pop_front();
    }

    bool IsInGuild() {
        playerId = GameServices::LocalData()->playerId.Get();
        bool isIn = false;
        server.With([&](server::World& world) {
            const server::Player* const player = world.FindPlayer(playerId);
            isIn = player && server::World::GuildOf(*player);
        });
        return isIn;
    }

    /// Moves the clocks of the game and of the server.
    void AdvanceBoth(float seconds) {
        for (const double end = _now + seconds; _now < end;) {
            driver->Step(1, _frameSeconds);
            _now += _frameSeconds;
            for (; _serverSeconds + 1 < _now; ++_serverSeconds)
                server.With([](server::World& world) { world.Advance(1); });
            if (_trouble && _now >= _troubleEnds) std::exchange(_trouble, nullptr)();
            if (std::exchange(_step, Step()) != Step()) _stepBegan = _now;
            // The other threads need real time.
            const bool isWaiting = !isServerSilent && GameServices::Gameplay()->RequestsInProgressCount() > 0;
            if (isWaiting || GameServices::GetService<PanelsManager>()->IsLoadingPanel())
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (driver->GetEngine().HasQuit()) Start();
    }

    /// Returns false if there is nothing that a new player would know how to do.
    bool Obey() {
        if (const framework::TutorialTag* const tag = PointedAt()) {
            Note("obeys " + tag->Tag());
            driver->TapAt(engine::MiddleOnScreen(tag->Rect()));
            return true;
        }
        Note("acts alone");
        return ActAlone(Step());
    }

    /// Taps a button that leads back to the guild choice, as no hand points the way there. Returns false if
    /// there is no such button.
    bool GoBack() {
        std::set<std::string> ways = {"Close", "Back", "No"};
        if (PanelsManager::IsCovered(PanelType::ChooseGuildPanelV2)) ways.insert("Home");
        for (const engine::Node* const target : engine::FindTouchable())
            if (IsChoosingGuild() && ways.contains(target->Name()))
                return driver->TapAt(engine::MiddleOnScreen(*target)), true;
        return false;
    }
    /// Whether the player should leave the guild choice through the menu first, as some do.
    bool IsLookingAround() const {
        const auto& panels = *GameServices::GetService<PanelsManager>();
        return GetParam() % 3 > 0 && IsChoosingGuild() &&
               panels.GetLastSettings(PanelType::ChooseGuildPanelV2).first;
    }

    /// Follows the hand until `isDone` returns true. Meanwhile the test neither restarts the game nor ends
    /// its connection, as either could help a player who is stuck.
    void Behave(const std::function<bool()>& isDone) {
        for (const double end = _now + LONGEST_STEP_SECONDS; !isDone() && !HasFailure();) {
            if (_now > end) return ReportStuck();
            if (!Obey() && !GoBack() && IsChoosingGuild()) Tap();
            // Some players tap again before the last tap has had its effect.
            for (int i = GetParam() % 3 == 0 ? 3 : 10; i > 0 && !isDone(); --i) AdvanceBoth(0.1f);
        }
    }
    void BehaveForAStep() {
        EndTrouble();
        Behave([this, step = Step()] { return Step() != step || (IsChoosingGuild() && IsInGuild()); });
    }
    static bool IsChoosingGuild() { return Step() < 0 || Step() == LAST_STEP; }

    void ReportStuck() {
        std::string text = "stuck at step " + std::to_string(Step()) + " with";
        for (const PanelType type : GameServices::GetService<PanelsManager>()->BackStack())
            text += " " + std::string(engine::EnumName(type));
        for (const std::string& note : _notes) text += "\n    " + note;
        driver->SavePicture(std::filesystem::path(testing::TempDir()) /
                            ("stuck_" + std::to_string(GetParam()) + ".png"));
        ADD_FAILURE() << text;
    }

    void Misbehave() {
        using Deed = void (UnrulyNewcomerTest::*)();
        using T = UnrulyNewcomerTest;
        static constexpr std::pair<double, Deed> DEEDS[] = {
            {30, &T::Tap},   {20, &T::TapInABurst}, {6, &T::Hold},       {6, &T::Swipe},
            {4, &T::Pinch},  {4, &T::PressBack},    {3, &T::Idle},       {6, &T::PauseApp},
            {4, &T::HangUp}, {4, &T::LoseRequest},  {4, &T::LoseAnswer}, {8, &T::WaitForAnswers},
            {2, &T::Stall},  {3, &T::BeRefused},    {2, &T::GetNoData},  {0.25, &T::GetNoAnswer},
            {0.4, &T::Kill}};
        std::vector<double> weights;
        for (const auto& [weight, deed] : DEEDS) weights.push_back(weight);
        (this->*DEEDS[std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(_random)]
                    .second)();
    }

    Vec2 AnyPlace() {
        auto targets = engine::FindTouchable();
        if (IsLookingAround() && Happens(0.5))
            targets = driver->FindAll("BottomMenu/" +
                                      OneOf<std::string>({"Guild", "Home", "Player", "Shop", "Settings"}));
        if (targets.empty() || Happens(0.2))
            return {Between(0, static_cast<float>(screen.x)), Between(0, static_cast<float>(screen.y))};
        const engine::Node& target = *OneOf(targets);
        Note("aims at " + target.Path());
        return engine::MiddleOnScreen(target);
    }
    void Finger(InputKind kind, Vec2 place, int finger = 1) {
        driver->Get<engine::Display>().Queue({.kind = kind, .pointer = finger, .position = place});
    }

    void Tap() { driver->TapAt(AnyPlace()); }
    void TapInABurst() {
        const auto rolls = driver->FindAll("Play/Roll");
        const Vec2 place =
            !rolls.empty() && Happens(0.4) ? engine::MiddleOnScreen(*rolls.front()) : AnyPlace();
        const float gap = Happens(0.5) ? 0 : Between(0.02f, 0.3f);
        Note("taps every " + std::to_string(gap));
        for (int taps = static_cast<int>(Between(2, gap > 0 ? 12 : 60)); taps > 0; --taps) {
            Finger(InputKind::PointerDown, place);
            Finger(InputKind::PointerUp, place);
            AdvanceBoth(gap + FRAME / 2);
        }
    }
    void Hold() {
        const Vec2 place = AnyPlace();
        Note("holds");
        Finger(InputKind::PointerDown, place);
        AdvanceBoth(Between(0.3f, 3));
        Finger(InputKind::PointerUp, place);
    }
    void Swipe() {
        Vec2 place = AnyPlace();
        const Vec2 way = {Between(-40, 40), Between(-150, 150)};
        Note("swipes");
        Finger(InputKind::PointerDown, place);
        for (int i = 0; i < 5; ++i) {
            AdvanceBoth(FRAME / 2);
            Finger(InputKind::PointerMove, place += way);
        }
        Finger(InputKind::PointerUp, place);
    }
    /// Taps with two fingers at once.
    void Pinch() {
        const Vec2 places[] = {AnyPlace(), AnyPlace()};
        Note("taps both");
        for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
            for (const int finger : {0, 1}) Finger(kind, places[finger], finger + 1);
            AdvanceBoth(FRAME / 2);
        }
    }
    void PressBack() {
        Note("back");
        driver->PressBack();
    }
    void Idle() { AdvanceBoth(Between(1, 8)); }
    void Stall() {
        Note("the device stalls");
        driver->Step(1, Between(0.2f, 3));
    }
    void PauseApp() {
        const float seconds = OneOf<float>({1, 1, 5, 5, 5, 30, 30, 600, 3600, Happens(0.3) ? 86400.f : 1});
        Note("away for " + std::to_string(seconds));
        driver->Send({.kind = InputKind::Paused});
        driver->Step();
        server.With([seconds](server::World& world) { world.Advance(static_cast<std::int64_t>(seconds)); });
        driver->GetEngine().NotifyPause(false);
        driver->Step(1, seconds);
    }
    void HangUp() {
        Note("the connection is lost");
        server.HangUp(Happens(0.5));
    }

    void EndTrouble() {
        _trouble = nullptr;
        server.RespondNormally();
        if (std::exchange(_isAnswerLost, false)) server.HangUp();
        isServerSilent = false;
    }
    /// Changes the server's next responses until `seconds` have passed. The player continues meanwhile. Does
    /// nothing while an earlier trouble lasts.
    void BeginTrouble(const std::string& what, server::GameServer::ResponseOverride response, float seconds) {
        if (_trouble) return;
        Note(what + " for " + std::to_string(seconds));
        isServerSilent = response.isHeld || response.isSilent;
        _isAnswerLost = response.isSilent;
        server.OverrideResponse(OneOf<std::string>({"", "", "logged/battle/tutorial"}), std::move(response));
        _trouble = [this] { EndTrouble(); };
        _troubleEnds = _now + seconds;
    }
    void LoseRequest() { BeginTrouble("a request is lost", {.isHangingUp = true}, 4); }
    void LoseAnswer() { BeginTrouble("a response is lost", {.isSilent = true}, Between(0.5f, 4)); }
    void WaitForAnswers() { BeginTrouble("responses are late", {.isHeld = true}, Between(0.2f, 4)); }
    void BeRefused() {
        BeginTrouble("requests are refused", {.error = "not now", .times = 3}, 4);
        LogInAgain();
    }
    void GetNoData() {
        BeginTrouble("responses contain no data", {.isBare = true, .times = OneOf<int>({1, 3})}, 4);
        LogInAgain();
    }
    /// Drops the connection in three out of ten cases, so that the next login may run into the trouble that
    /// has just begun.
    void LogInAgain() {
        if (Happens(0.3)) HangUp();
    }

    /// Fails the test if the player can't finish the current step. Call this before a restart, which would
    /// hide that the player was stuck.
    void ProveNotStuck() {
        BehaveForAStep();
        for (int deeds = OneOf<int>({0, 1, 2}); deeds > 0; --deeds) {
            Obey();
            AdvanceBoth(Between(0, 1.5f));
        }
    }
    /// Restarts the game, as it does by itself if the server doesn't respond.
    void GetNoAnswer() {
        ProveNotStuck();
        Note("restart");
        GameServices::Gameplay()->gameActions.Restart();
        AdvanceBoth(2);
    }
    void Kill() {
        ProveNotStuck();
        Note("kill");
        Start();
    }

    std::mt19937 _random{static_cast<std::uint32_t>(GetParam())};
    /// The length of a frame, chosen at random because not all devices are fast.
    const float _frameSeconds = OneOf<float>({1 / 60.f, 1 / 30.f, 1 / 30.f, 1 / 20.f});
    double _now = 0;
    int _serverSeconds = 0;
    int _step = -1;
    double _stepBegan = 0;
    std::function<void()> _trouble;
    double _troubleEnds = 0;
    bool _isAnswerLost = false;
    std::int64_t _mostKeys = 0;
    std::deque<std::string> _notes;
};

TEST_P(UnrulyNewcomerTest, EndsInAGuildWithAllGifts) {
    Play();
    if (HasFailure()) return;
    EXPECT_EQ(Owned(JACKET), 1);
    EXPECT_EQ(Owned(SWORD), 1);
    EXPECT_EQ(MostKeys(), 3) << "one key from the start, two from the tutorial";
}

INSTANTIATE_TEST_SUITE_P(Seed, UnrulyNewcomerTest, testing::ValuesIn(Seeds()),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace client
