#pragma once

#include "platform/system/ISystem.h"

namespace engine {
class Engine;
}

namespace platform {

/// The computer that the game runs on. Registered with the engine as `ISystem` while it exists.
class HostSystem final : public ISystem {
public:
    explicit HostSystem(engine::Engine& engine);
    ~HostSystem() override;
    HostSystem(const HostSystem&) = delete;
    HostSystem& operator=(const HostSystem&) = delete;

    bool OpenAddress(const std::string& address) override;
    /// Always returns false, because computers have no share sheet.
    bool ShareText(const std::string& title, const std::string& text) override;
    void KeepScreenOn(bool keepsOn) override;
    void Quit() override;
    NetworkReachability GetReachability() const override;

private:
    engine::Engine& _engine;
};

}  // namespace platform
