/*
 * Edits the battle move and the gift selection stored in Root each time their events arrive,
 * between OnEnable and OnDisable. The handlers ignore the event argument and change the stored
 * object itself. Both leave everything as it is until Setup has supplied a training.
 */
#include "client/training/TrainingBehaviour.h"

#include "client/core/GameServices.h"
#include "game/model/BattleMove.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {

using game::model::Root;

namespace {

/// Members of the training camp, in the order of the gift cards.
constexpr std::array<std::int64_t, 3> MATES = {-3, -2, -4};
constexpr std::int64_t NOBODY = -1;

}  // namespace

void TrainingBehaviour::OnEvent(const game::model::BattleMove&) {
    auto* const move = GameServices::Writable(&Root::battleMove);
    if (!_data || !move || !move->critResult) return;
    std::vector<std::int64_t> owners;
    for (const auto& fighter : _data->team2)
        if (fighter.lineOwner) owners.push_back(fighter.id);
    std::int64_t& opponent = move->critResult->opponentId;
    // Set before the check below, so that an enemy team without line owners doesn't keep the
    // opponent that was stored before.
    opponent = NOBODY;
    if (owners.empty()) return;
    // Both bounds are inclusive. With no owners, size() - 1 would wrap around to a huge index,
    // hence the return above.
    std::uniform_int_distribution<std::size_t> index(0, owners.size() - 1);
    opponent = owners[index(Trainings::Random())];
}

void TrainingBehaviour::OnEvent(const game::model::GiftSelect&) {
    const auto* const choices = GameServices::Writable(&Root::giftSelect);
    if (!_data || !choices) return;
    // Selection 0 gets -3, selection 1 gets -2 and selection 2 gets -4. A missing selection is
    // skipped without shifting the others.
    for (std::size_t i = 0; i < MATES.size(); ++i) {
        const auto gift = choices->GetSelection(static_cast<std::int32_t>(i));
        if (!gift) continue;
        if (!gift->playerId) gift->playerId = std::make_shared<framework::Primitive<std::int64_t>>();
        gift->playerId->Update(MATES[i]);
    }
}

void TrainingBehaviour::OnEnable() {
    Listen(this);
}

void TrainingBehaviour::OnDisable() {
    StopListening(this);
}

}  // namespace client
