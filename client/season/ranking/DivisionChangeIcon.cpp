#include "client/season/ranking/DivisionChangeIcon.h"

#include "client/core/GameServices.h"
#include "game/model/ControlNodes.h"
#include "game/model/League.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::DivisionPromotion;
using State = DivisionChangeIcon::State;

std::shared_ptr<const DivisionPromotion> FindPromotion(std::int32_t division) {
    const auto* const setup = GameServices::Data(&game::model::Root::setup);
    return setup && setup->divisionPromotionSetup ? setup->divisionPromotionSetup->Get(division) : nullptr;
}

State StateOf(std::int32_t division, std::int32_t position) {
    if (position < 1) return State::None;
    const auto promotion = FindPromotion(division);
    if (!promotion) return State::None;
    if (position <= promotion->promoteCount) return State::Promotion;
    // `demoteCount` is 0 in the lowest division. New guilds may make that division larger than usual, but no
    // guild is demoted from it.
    const bool isDown = promotion->demoteCount > 0 &&
                        position > DivisionPromotion::GUILDS_IN_DIVISION - promotion->demoteCount;
    return isDown ? State::Demotion : State::Stays;
}

}  // namespace

void DivisionChangeIcon::Setup(std::int32_t division, std::int32_t position) {
    _switch->SetState(StateOf(division, position));
}

}  // namespace client
