#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// Allows the links that the app was opened with to be sent to the server while a player is logged in.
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
