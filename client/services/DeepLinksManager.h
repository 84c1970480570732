#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// Allows the links that the app was opened with to be sent to the server after a login, and forbids it when
/// the game enters another state, such as a restart or maintenance.
class DeepLinksManager final
    : public engine::Component,
      public framework::Listens<game::model::PlayerLoggedInEventData, game::model::GameStateEventData> {
public:
    static void Describe(engine::Descriptor<DeepLinksManager>&) {}

    void OnEvent(const game::model::PlayerLoggedInEventData& event) override;
    void OnEvent(const game::model::GameStateEventData& event) override;

private:
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }
};

}  // namespace client
