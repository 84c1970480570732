#pragma once

#include "client/battle/Trainings.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"

namespace game::model {
class BattleMove;
class GiftSelect;
}  // namespace game::model

namespace client {

/// Adds the training's made-up players to the server's responses: the target of a critical attack, and the
/// candidates for a gift.
class TrainingBehaviour final : public engine::Component,
                                public framework::Listens<game::model::BattleMove, game::model::GiftSelect> {
public:
    static void Describe(engine::Descriptor<TrainingBehaviour>&) {}

    void Setup(Trainings::Training data) { _data = std::move(data); }

    void OnEvent(const game::model::BattleMove&) override;
    void OnEvent(const game::model::GiftSelect&) override;

private:
    void OnEnable() override;
    void OnDisable() override;

    Trainings::Training _data;
};

}  // namespace client
