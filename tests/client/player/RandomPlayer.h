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

/// Taps whatever can be tapped and writes where it can, while a third of the answers come late, some are
/// refusals or bring no data, the network goes away for a while, and the device changes. It stops now and
/// then to compare what the screen says with what the player has.
///
///     RandomPlayer player(driver, server, seed);
///     player.AddCheck([&] { return IsRight() ? "" : "the chat shows an old message"; });
///     player.Play(60);
class RandomPlayer {
public:
    /// What is wrong now, or nothing. It may become right while counters still count.
    using Check = std::function<std::string()>;

    RandomPlayer(engine::Driver& driver, server::GameServer& server, std::uint32_t seed);
    ~RandomPlayer();

    void AddCheck(Check check) { _checks.push_back(std::move(check)); }
    /// For what popups say: made for each that is open at a pause, before it is closed. Meanwhile the top bar
    /// may well be waiting for it.
    void AddPopupCheck(Check check) { _popupChecks.push_back(std::move(check)); }
    /// Comes when nothing is being tapped, for what a player's hands can't do.
    void BetweenActions(std::function<void()> action) { _betweenActions = std::move(action); }

    /// For so many seconds of the game's time.
    void Play(float seconds);
    /// Lets the game come to rest and compares, as it does now and then while it plays.
    void Pause();
    /// Each with what was done before it.
    const std::vector<std::string>& Faults() const { return _faults; }
    int Pauses() const { return _pauses; }

private:
    bool Happens(double probability) { return std::bernoulli_distribution(probability)(_random); }
    float Between(float from, float to) { return std::uniform_real_distribution(from, to)(_random); }

    /// Lets the game's time pass, somewhat faster than the server's.
    void Live(float seconds);
    /// False when it doesn't come true in so many seconds.
    bool Await(const std::function<bool()>& condition, float seconds);

    void Act();
    /// What a player's hands do, and a moment to see what comes of it.
    void UseDevice();
    /// False when there is nothing to tap.
    bool TapAnything();
    void Tap(engine::Node& target);
    /// With an input method, if a text field waits for it.
    void Write();
    /// The server refuses the next requests, or answers them without data. A nap makes logins of them.
    void MeetTrouble();
    /// The player goes on while the network swallows everything.
    void LoseNetwork();
    void Nap();
    /// Its screen, its clock or the game's language.
    void ChangeDevice();
    /// Keeps the dice and the popups coming.
    void BeLucky();

    /// The server knows who plays, and nothing on the screen says that the game waits for it.
    bool IsConnected();
    void StopRolling();
    void ClosePopups();
    /// From screens that don't show it, such as the search for guilds.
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
