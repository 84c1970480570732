#pragma once

#include <climits>
#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace framework {

class ServiceLocator;

/// The root component of the first scene. It wakes before all others and starts the services, which exist as
/// long as it does. Its node survives scene changes. Each game derives its own class and extends
/// `Initialize`.
class VorlithInitializer : public engine::Component {
public:
    VorlithInitializer();
    ~VorlithInitializer() override;

protected:
    virtual std::string GameVersion() const = 0;
    /// Overrides must call this first.
    virtual void Initialize();

    void Awake() final { Initialize(); }
    /// Ends all background work while everything that it may use still exists. If that takes too long, the
    /// services are never destroyed.
    void OnDestroy() final;
    int WakeOrder() const final { return INT_MIN; }

private:
    std::unique_ptr<ServiceLocator> _services;
};

}  // namespace framework
