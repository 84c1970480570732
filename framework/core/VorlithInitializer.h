#pragma once

#include <climits>
#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace framework {

class ServiceLocator;

/// The root component of the first scene: it wakes before all others and starts the services, which live as
/// long as it. Its node survives every scene. A game derives its own and extends `Initialize`.
class VorlithInitializer : public engine::Component {
public:
    VorlithInitializer();
    ~VorlithInitializer() override;

protected:
    virtual std::string GameVersion() const = 0;
    /// To be called first by what overrides it.
    virtual void Initialize();

    void Awake() final { Initialize(); }
    /// Ends all background work while everything that it may use is still there.
    void OnDestroy() final;
    int WakeOrder() const final { return INT_MIN; }

private:
    std::unique_ptr<ServiceLocator> _services;
};

}  // namespace framework
