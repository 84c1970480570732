/*
 * Drives the game with weighted random input and collects what goes wrong. `Play` alternates
 * rounds of actions with `Pause`, which ends the disturbances, closes popups and waits until the
 * checks pass, and then `BeLucky` changes the player's data on the server. Nearly all waiting goes
 * through `RunFrames`, which advances `_played`, the game time that limits and time stamps are
 * based on. Actions are noted in a short history, and `Report` joins it to each fault together
 * with a screenshot. Logged errors are gathered by a listener and reported at the end of a pause.
 */
#include "tests/client/player/RandomPlayer.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "client/battle/PlayButton.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "engine/canvas/InputField.h"
#include "engine/render/text/TextCharacters.h"
#include "framework/ui/MultiSwitch.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/driver/Reach.h"

namespace client {
namespace {

using game::model::Root;

constexpr int ACTIONS_BETWEEN_PAUSES = 12;
constexpr std::size_t REMEMBERED_ACTIONS = 16;
// This and the next two limits are in seconds of game time. At four times real speed, 20 of them
// take at least 5 real seconds.
constexpr float LONGEST_WAIT = 20;
constexpr float LONGEST_CLOSING = 60;
constexpr float NETWORK_LOSS = 20;
/// The game runs faster than real time, and gives up on a response after some seconds of its own time. These
/// values leave the server enough real time to respond.
constexpr int TIMES_AS_FAST = 4;
// A response that is 1000 ms late arrives after up to 4 seconds of game time, because the delay
// runs in real time. Raising either value brings late responses closer to the game's own limit.
constexpr int LATEST_ANSWER_MS = 1000;

/// Errors with these texts aren't faults: the server may refuse requests and purchases.
constexpr const char* REFUSALS[] = {"game error: ", "cannot add pending transaction, cannot buy"};

// A refusal text may stand anywhere in the message, and it excuses exceptions and asserts as well
// as errors.
bool IsFault(const engine::log::Message& message) {
    using engine::LogKind;
    const bool isBad = message.kind == LogKind::Error || message.kind == LogKind::Exception ||
                       message.kind == LogKind::Assert;
    return isBad && std::ranges::none_of(REFUSALS, [&](const char* refusal) {
               return message.text.find(refusal) != std::string::npos;
           });
}

// Null if the manager doesn't exist, if no panel is open, or if the last one on the stack isn't
// found among the shown panels. Callers have to expect null at any moment, also between two calls
// with frames in between.
const GamePanel* TopPanel() {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return nullptr;
    const auto open = manager->BackStack();
    if (open.empty()) return nullptr;
    return PanelsManager::GetShowedPanel<GamePanel>(open.back());
}

/// Returns the panel on top if it is a popup, otherwise null.
const GamePanel* TopPopup() {
    const auto* const top = TopPanel();
    return top && !top->Settings().isFullScreen ? top : nullptr;
}

// Missing services count as not quiet, so a game that is still starting keeps `Pause` waiting.
bool IsQuiet() {
    const auto* const game = GameServices::Gameplay();
    const auto* const manager = GameServices::GetService<PanelsManager>();
    return game && game->RequestsInProgressCount() == 0 && manager && !manager->IsLoadingPanel();
}

}  // namespace

// The listener captures `this`, so the destructor must remove it, and the object must stay at its
// address. All random choices draw from `_random`, so adding or removing a draw changes everything
// that follows for the same seed.
RandomPlayer::RandomPlayer(engine::Driver& driver, server::GameServer& server, std::uint32_t seed)
    : _driver(driver), _server(server), _random(seed) {
    _logListener = engine::log::AddMainThreadListener([this](const engine::log::Message& message) {
        if (IsFault(message)) _logged.push_back(message.text + " " + message.context);
    });
}

RandomPlayer::~RandomPlayer() {
    engine::log::RemoveListener(_logListener);
}

// The time is compared only between rounds, so playing goes on past `seconds` until the current
// round of 12 actions and its pause are over.
void RandomPlayer::Play(float seconds) {
    for (const float end = _played + seconds; _played < end;) {
        for (int i = 0; i < ACTIONS_BETWEEN_PAUSES; ++i) Act();
        Pause();
        BeLucky();
    }
}

void RandomPlayer::RunFrames(float seconds) {
    // 1,000,000 / 60 / 4 gives 4166 microseconds per frame. If a step takes longer, `sleep_until`
    // returns at once and the game merely runs less fast. The lost time isn't made up, because
    // each frame computes its own end.
    constexpr auto REAL_FRAME = std::chrono::microseconds(1'000'000 / 60 / TIMES_AS_FAST);
    for (float passed = 0; passed < seconds; passed += engine::Driver::FRAME_SECONDS) {
        const auto end = std::chrono::steady_clock::now() + REAL_FRAME;
        _driver.Step();
        _played += engine::Driver::FRAME_SECONDS;
        std::this_thread::sleep_until(end);
    }
}

bool RandomPlayer::Await(const std::function<bool()>& condition, float seconds) {
    // The condition is evaluated before the clock is compared, so it gets at least one try. It may
    // run frames itself, as the one in `ClosePopups` does, and these count towards the limit.
    for (const float end = _played + seconds; !condition();) {
        if (_played > end) return false;
        RunFrames(engine::Driver::FRAME_SECONDS);
    }
    return true;
}

void RandomPlayer::Act() {
    if (Happens(1 / 3.0)) {
        const int late = std::uniform_int_distribution(0, LATEST_ANSWER_MS)(_random);
        _server.OverrideResponse("", {.delay = std::chrono::milliseconds(late)});
    }
    // With 12 actions in a round, trouble comes about every third round (12 x 0.03 = 0.36) and a
    // network failure about every sixth (12 x 0.015 = 0.18).
    if (Happens(0.03)) MeetTrouble();
    if (Happens(0.015)) LoseNetwork();
    UseDevice();
    _betweenActions();
}

void RandomPlayer::UseDevice() {
    if (Happens(0.05)) {
        Note("back key");
        // The second chance is drawn only if the first one fails, so the device changes in 0.95 x
        // 0.03, or about 2.9 %, of the calls.
        _driver.PressBack();
    } else if (Happens(0.03)) {
        ChangeDevice();
    } else {
        TapAnything();
        Write();
    }
    RunFrames(Happens(0.5) ? Between(0, 0.2f) : Between(0.2f, 2));
}

bool RandomPlayer::TapAnything() {
    const auto targets = engine::FindTouchable();
    if (targets.empty()) return false;
    // Tap the most important buttons more often than the rest.
    for (const std::string_view favourite : {"Dice/Roll", "Fight/Go", "Send"})
        for (engine::Node* const node : _driver.FindAll(favourite))
            if (std::ranges::find(targets, node) != targets.end() && Happens(0.4)) return Tap(*node), true;
    Tap(*targets[std::uniform_int_distribution<std::size_t>(0, targets.size() - 1)(_random)]);
    return true;
}

void RandomPlayer::Tap(engine::Node& target) {
    Note(target.Path());
    if (!Happens(0.1)) return _driver.TapAt(engine::MiddleOnScreen(target));
    try {
        // Hold the target. If it is the roll button, this is long enough to start automatic rolling.
        _driver.Press(target);
        RunFrames(0.7f);
    } catch (const engine::DriverError&) {
        // The target has just disappeared or been covered.
    }
    // Release outside the `try`, so that the finger is lifted after a failed press too. `target`
    // must not be used here, because it may have disappeared during the frames.
    _driver.Release();
}

void RandomPlayer::Write() {
    const engine::Node* const selected = _driver.Get<engine::EventSystem>().Selected();
    const auto* const field = selected ? selected->Get<engine::InputField>() : nullptr;
    if (!field || !field->IsEditing() || Happens(0.3)) return;
    const auto compose = [this](const std::string& text) {
        // The caret is at the end and counts characters, not bytes: it is 2 for "にほ", which has 6
        // bytes in UTF-8.
        _driver.Send(
            {.kind = engine::InputKind::TextEditing, .text = text, .caret = engine::CountCharacters(text)});
    };
    Note("typing");
    for (const char* const text : {"に", "にほ", "にほん"}) compose(text);
    RunFrames(Between(0, 0.3f));
    // Sometimes leave the word unfinished.
    if (Happens(0.5)) return;
    // Empty the composition before sending the finished word, which replaces the composed letters
    // instead of following them.
    compose("");
    _driver.Send({.kind = engine::InputKind::Text, .text = "日本"});
}

void RandomPlayer::MeetTrouble() {
    const int times = std::uniform_int_distribution(1, 3)(_random);
    const bool isRefused = Happens(0.5);
    Note((isRefused ? "next requests refused: " : "next responses without data: ") + std::to_string(times));
    // A response is either refused with an error text or bare, but not both.
    _server.OverrideResponse("", {.isBare = !isRefused, .error = isRefused ? "not now" : "", .times = times});
    if (Happens(0.3)) LeaveGameBriefly();
}

void RandomPlayer::LoseNetwork() {
    Note("the network fails");
    _server.FallSilent();
    // `UseDevice` is called directly here, not through `Act`, so `_betweenActions` gets no chance
    // to start the game again. The loop therefore has to end by itself once the game has quit.
    for (const float end = _played + NETWORK_LOSS; _played < end && !_driver.GetEngine().HasQuit();) {
        if (Happens(0.05)) LeaveGameBriefly();
        UseDevice();
    }
    Note("the network is back");
    _server.ComeBack();
}

void RandomPlayer::LeaveGameBriefly() {
    Note("pause and resume");
    _driver.GetEngine().NotifyPause(true);
    // One frame must run between the two notices, so that the game spends it in the paused state.
    // `StopRolling` relies on this to end automatic rolling.
    _driver.Step();
    _driver.GetEngine().NotifyPause(false);
}

void RandomPlayer::ChangeDevice() {
    // Two phones, the second one also with a split screen, and a foldable phone.
    constexpr std::pair<int, int> SCREENS[] = {{720, 1280}, {1080, 2340}, {1080, 1170}, {1812, 2176}};
    constexpr const char* LANGUAGES[] = {"en", "de", "pl"};
    const auto anyOf = [this](const auto& values) {
        // Both ends of the distribution are included, hence the `- 1`: 4 screens give the indices
        // 0 to 3.
        return values[std::uniform_int_distribution<std::size_t>(0, std::size(values) - 1)(_random)];
    };
    switch (std::uniform_int_distribution(0, 2)(_random)) {
        case 0: {
            const auto [width, height] = anyOf(SCREENS);
            Note("screen size " + std::to_string(width) + " x " + std::to_string(height));
            return _driver.Get<engine::Display>().Resize(width, height);
        }
        case 1: {
            const int hours = std::uniform_int_distribution(-100, 100)(_random);
            Note("device clock changed by hours: " + std::to_string(hours));
            return _driver.MoveWallClock(std::chrono::hours(hours));
        }
        default: {
            const std::string language = anyOf(LANGUAGES);
            Note("language " + language);
            if (auto* const settings = GameServices::LocalData()) settings->preferredLanguage.Set(language);
        }
    }
}

void RandomPlayer::BeLucky() {
    const auto* const me = GameServices::Data(&Root::player);
    if (!me || !me->id) return;
    const bool isNearNextLevel = Happens(0.3);
    const bool isNewDay = Happens(0.2);
    // The `Gift::Group` of a gift that a popup on the home screen hands over instead of the mailbox, from
    // `League` to `EBattle`. 0 for no gift.
    const int gift = Happens(0.3) ? std::uniform_int_distribution(7, 13)(_random) : 0;
    // Everything the function needs is copied into it, so it doesn't read the game's data while it
    // works on the server's.
    _server.With([id = ValueOf(me->id), isNearNextLevel, isNewDay, gift](server::World& world) {
        server::Player* const player = world.FindPlayer(id);
        if (!player) return;
        server::Json values = server::Json::Object({{"en", 60}});
        // One less than the server's `xp1`: if that is 500, `xp` becomes 499, and the next point
        // gained reaches it.
        if (isNearNextLevel) values.Set("xp", server::Number(server::At(player->own, {"player", "xp1"})) - 1);
        world.Change(*player, server::Json::Object({{"player", values}}));
        if (isNewDay) world.Happen("newday", *player);
        if (gift != 0) world.Happen("gift", *player, gift);
    });
}

void RandomPlayer::Pause() {
    ++_pauses;
    // The order matters. Leftover delays and refusals have to end before anything is judged, and
    // popups have to be closed before the back key can lead to a screen with the top bar.
    _server.RespondNormally();
    StopRolling();
    RunFrames(3);
    ClosePopups();
    GoBackToTopBar();
    std::string fault;
    // Updates arrive all the time, so it is enough if all checks pass at one moment.
    const auto isRight = [&] {
        if (TopPopup()) ClosePopups();
        // Stop rolling again, because automatic rolling continues when a popup has closed.
        StopRolling();
        _betweenActions();
        // The checks run only if everything before them holds. If `fault` is still empty after the
        // time limit, no try got as far as the checks. Otherwise it holds the latest failure, even
        // if a popup or request got in the way afterwards.
        return IsQuiet() && IsConnected() && !TopPopup() && (fault = FindFault(_checks)).empty();
    };
    if (!Await(isRight, LONGEST_WAIT)) Report(fault.empty() ? "the game doesn't come to rest" : fault);
    // Report logged errors only now, because `Report` takes a screenshot, and errors may be logged in the
    // middle of a frame.
    for (const std::string& message : std::exchange(_logged, {})) Report("logged: " + message);
}

bool RandomPlayer::IsConnected() {
    const auto* const notice = _driver.Find("Messages/NoConnection").Get<framework::MultiSwitch>();
    if (notice->State() == 1) return false;
    for (const char* const cover : {"ReloadInfo/Cover", "MessageBlocker/Area"})
        if (!_driver.FindAll(cover).empty()) return false;
    const auto* const me = GameServices::Data(&Root::player);
    // Without an id the server can't be asked, so only the notice and the covers count.
    if (!me || !me->id) return true;
    int connections = 0;
    // `connections` is read right after this call, so `With` has to finish the function before it
    // returns. A player unknown to the server leaves it at 0, which means not connected.
    _server.With([&](server::World& world) {
        if (const auto* const player = world.FindPlayer(ValueOf(me->id))) connections = player->connections;
    });
    return connections > 0;
}

void RandomPlayer::StopRolling() {
    for (engine::Node* const node : _driver.FindAll("Dice/Roll"))
        if (const auto* const button = node->GetInChildren<PlayButton>(); button && button->IsAutoMode())
            LeaveGameBriefly();
}

void RandomPlayer::ClosePopups() {
    // This condition does the work itself: each call checks the top popup, tries to close it and
    // returns false, and the next call finds out whether that helped. A try takes about 1.7
    // seconds, so `LONGEST_CLOSING` allows roughly 35. A stubborn popup is checked again in each
    // try.
    const auto isClosed = [this] {
        if (!TopPopup()) return true;
        RunFrames(0.7f);
        if (const std::string fault = FindFault(_popupChecks); !fault.empty()) Report(fault);
        const GamePanel* const open = TopPopup();
        _driver.PressBack();
        RunFrames(0.3f);
        // The back key doesn't close popups that need an answer, so tap something. If another popup is on top
        // now, don't tap: that might open the closed one again.
        if (open && TopPopup() == open) TapAnything();
        RunFrames(0.7f);
        return false;
    };
    // Repeat this, because another popup may open shortly after one has closed.
    for (int i = 0; i < 3; ++i) {
        if (!Await(isClosed, LONGEST_CLOSING))
            return Report(std::string(engine::EnumName(TopPopup()->Type())) + " doesn't close");
        RunFrames(1);
    }
}

void RandomPlayer::GoBackToTopBar() {
    constexpr int DEEPEST = 6;
    // The limit keeps this from pressing back forever. The panel is looked up anew each time,
    // since every press may change it.
    for (int i = 0; i < DEEPEST && TopPanel() && !TopPanel()->Settings().showsTopMenu; ++i) {
        _driver.PressBack();
        RunFrames(1);
    }
}

std::string RandomPlayer::FindFault(const std::vector<Check>& checks) {
    // Stops at the first fault, so later checks don't run in that try.
    for (const Check& check : checks)
        if (std::string fault = check(); !fault.empty()) return fault;
    return "";
}

void RandomPlayer::Note(std::string what) {
    _lastActions.push_back(std::to_string(_played) + " " + std::move(what));
    if (_lastActions.size() > REMEMBERED_ACTIONS) _lastActions.pop_front();
}

void RandomPlayer::Report(const std::string& fault) {
    std::string text = std::to_string(_played) + " " + fault + ", after";
    for (const std::string& action : _lastActions) text += "\n    " + action;
    const std::filesystem::path picture =
        std::filesystem::temp_directory_path() / ("fault_" + std::to_string(_faults.size()) + ".png");
    // Save the picture before adding the fault, because the number in its name is the count of
    // faults so far: the first is fault_0.png.
    _driver.SavePicture(picture);
    _faults.push_back(text + "\n" + picture.string());
}

}  // namespace client
