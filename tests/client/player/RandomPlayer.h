#pragma once

#include <deque>
#include <functional>
#include <random>
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "server/GameServer.h"
#include "tests/driver/Driver.h"

namespace client {

/// Taps and types at random. Meanwhile, many responses are late, some are refusals or contain no data, the
/// network fails for a while, and the device changes. Now and then the player pauses, and the checks compare
/// the screen with the player's data.
///
///     RandomPlayer player(driver, server, seed);
///     player.AddCheck([&] { return IsRight() ? "" : "the chat shows an old message"; });
///     player.Play(60);
class RandomPlayer {
public:
    /// Returns what is wrong, or an empty string.
    using Check = std::function<std::string()>;

    RandomPlayer(engine::Driver& driver, server::GameServer& server, std::uint32_t seed);
    ~RandomPlayer();

    /// Adds a check that must pass at some moment of each pause. It may fail at first, while counters are
    /// still running.
    void AddCheck(Check check) { _checks.push_back(std::move(check)); }
    /// Adds a check for the contents of popups. In each pause, it runs before each open popup is closed. The
    /// other checks run when all popups have been closed, because the top bar may wait for that.
    void AddPopupCheck(Check check) { _popupChecks.push_back(std::move(check)); }
    /// Sets a function that is called regularly, also during pauses, for things that players can't do within
    /// the game, such as starting it again.
    void BetweenActions(std::function<void()> action) { _betweenActions = std::move(action); }

    /// Plays for about this many seconds of game time.
    void Play(float seconds);
    /// Lets the game come to rest and runs the checks. `Play` calls this regularly.
    void Pause();
    /// The faults so far, each with the actions before it.
    const std::vector<std::string>& Faults() const { return _faults; }
    int Pauses() const { return _pauses; }

private:
    bool Happens(double probability) { return std::bernoulli_distribution(probability)(_random); }
    float Between(float from, float to) { return std::uniform_real_distribution(from, to)(_random); }

    /// Runs frames for this many seconds of game time, which passes faster than the server's.
    void RunFrames(float seconds);
    /// Runs frames until the condition is true. False if that takes more than `seconds` of game time.
    bool Await(const std::function<bool()>& condition, float seconds);

    void Act();
    /// Taps and types, presses the back key or changes the device, and then lets a moment pass.
    void UseDevice();
    /// Taps or holds a random object that reacts to touches. False if there is none.
    bool TapAnything();
    void Tap(engine::Node& target);
    /// Usually types something, with an input method, if a text field is being edited.
    void Write();
    /// Makes the server refuse the next requests or respond without data. Sometimes pauses the game, too, so
    /// that logins are affected.
    void MeetTrouble();
    /// Lets the player continue for a while in a network that loses all data.
    void LoseNetwork();
    void LeaveGameBriefly();
    /// Changes the screen's size, the device's clock or the game's language.
    void ChangeDevice();
    /// Refills the energy for further rolls, and sometimes causes events that open popups.
    void BeLucky();

    /// Whether the server has a connection to the player, and the game neither reports a lost connection nor
    /// blocks touches.
    bool IsConnected();
    void StopRolling();
    void ClosePopups();
    /// Leaves screens without the top bar, such as the guild's chat.
    void GoBackToTopBar();
    static std::string FindFault(const std::vector<Check>& checks);

    void Note(std::string what);
    void Report(const std::string& fault);

    engine::Driver& _driver;
    server::GameServer& _server;
    std::mt19937 _random;
    std::vector<Check> _checks;
    std::vector<Check> _popupChecks;
    std::function<void()> _betweenActions = [] {};
    std::vector<std::string> _faults;
    std::vector<std::string> _logged;
    std::deque<std::string> _lastActions;
    float _played = 0;
    int _pauses = 0;
    int _logListener = 0;
};

}  // namespace client
