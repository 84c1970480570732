#include "client/home/HomeFighters.h"

#include "client/core/GameServices.h"
#include "game/model/BattleMove.h"
#include "game/model/Player.h"
#include "game/model/PlayerSkin.h"
#include "game/model/Root.h"

namespace client {

using game::model::RollSlotType;

namespace {

/// From the beginning of an attack until it meets the rival.
constexpr float SECONDS_TO_STRIKE = 0.3f;

}  // namespace

void HomeFighters::Describe(engine::Descriptor<HomeFighters>& d) {
    d.RequiredFields<&HomeFighters::_hero, &HomeFighters::_rival, &HomeFighters::_hasRival>();
}

void HomeFighters::Setup(const GuildBattle& battle) {
    const std::int64_t guild = GameServices::Data(&game::model::Root::player, &game::model::Player::guildId);
    std::shared_ptr<game::model::FighterLog> rival;
    if (battle.IsOn()) {
        const auto others = battle.Rules().GetRankedFighters(guild, battle.line).team2;
        if (!others.empty()) rival = others.front();
    }
    _hasRival->SetState(rival != nullptr);
    const std::int64_t id = rival ? ValueOf(rival->id) : 0;
    if (std::exchange(_rivalId, id) != id && rival) _rival->Setup(rival->skin, rival->mount, id);
}

void HomeFighters::OnEvent(const RollResultEventData& roll) {
    _hero->SetupEmotion(AvatarEmotion::Happy);
    if (roll.rewardType != RollSlotType::Attack && roll.rewardType != RollSlotType::Crit) return;
    _hero->Attack(true);
    if (_rivalId == 0) return;
    _strike = engine::Sequence(*this);
    _strike.InsertCall(SECONDS_TO_STRIKE, [this] { _rival->GetHit(true); });
}

}  // namespace client
