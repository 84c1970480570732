/*
 * Lets tests see what the game asks of the operating system, and choose the network reachability
 * that it is told. Calls land in public members: addresses and texts accumulate, while the screen
 * flag keeps the latest value. The object registers itself on construction and withdraws on
 * destruction, so the engine must outlive it.
 */
#pragma once

#include <vector>

#include "engine/core/Engine.h"
#include "platform/system/ISystem.h"

namespace platform {

/// Records the calls instead of passing them to the operating system. Registered with the engine as `ISystem`
/// while it exists.
class RecordingSystem final : public ISystem {
public:
    explicit RecordingSystem(engine::Engine& engine) : _engine(engine) { _engine.Provide<ISystem>(*this); }
    ~RecordingSystem() override { _engine.Withdraw<ISystem>(); }

    bool OpenAddress(const std::string& address) override {
        // Reports success, so callers take their normal path.
        opened.push_back(address);
        return true;
    }
    bool ShareText(const std::string& title, const std::string& text) override {
        shared.emplace_back(title, text);
        return true;
    }
    void KeepScreenOn(bool value) override { keepsScreenOn = value; }
    void Quit() override { hasQuit = true; }
    NetworkReachability GetReachability() const override { return reachability; }

    std::vector<std::string> opened;
    std::vector<std::pair<std::string, std::string>> shared;
    bool keepsScreenOn = false;
    bool hasQuit = false;
    NetworkReachability reachability = NetworkReachability::ReachableViaLocalAreaNetwork;

private:
    engine::Engine& _engine;
};

}  // namespace platform
