/*
 * Picks up to four consecutive fighters around the player from a boss event's ranking and spreads
 * them along a bar. `Refresh` takes the fighters from the battle's rules, lets `FirstShown` choose
 * the index for the first slot and sets up all four slots. It then moves just the two in the
 * middle, to where their scores lie between those of the outer slots. An index outside the list
 * gives a slot the id 0, which hides it.
 */
#include "client/events/BossEventRankingPreview.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "engine/motion/tween/Tweens.h"
#include "game/model/Battle.h"
#include "game/model/BossEventActions.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

constexpr float MOVE_SECONDS = 1;

/// Returns the index of the first fighter to show, so that the player has neighbours on both sides if
/// possible. May be negative, which leaves slots empty.
int FirstShown(int player, int count) {
    // Tested first because in a list of one or two fighters, index 0 is also the last or the
    // second to last, and the lines below would return -3 or -2.
    if (player == 0) return 0;
    if (player == count - 2) return player - 2;
    if (player == count - 1) return player - 3;
    // With 10 fighters, index 5 gives the range 4 to 7, while 8 and 9 both give 6 to 9. A player
    // who isn't in the list has index -1: with three fighters this returns -2, so the last two
    // slots show places 1 and 2.
    return player - 1;
}

/// Returns the position of a score between `bottom` (0) and `top` (1), or `evenShare` if these are the same.
float ShareOf(float score, float bottom, float top, float evenShare) {
    // The clamp keeps a slot on the bar when its score lies outside the two limits, which can
    // happen once the delayed part has been subtracted.
    return top > bottom ? std::clamp((score - bottom) / (top - bottom), 0.0f, 1.0f) : evenShare;
}

}  // namespace

void BossEventRankingPreviewSlot::Describe(engine::Descriptor<BossEventRankingPreviewSlot>& d) {
    using Slot = BossEventRankingPreviewSlot;
    d.RequiredFields<&Slot::_avatar, &Slot::_place, &Slot::_myHero>();
}

void BossEventRankingPreviewSlot::Setup(std::int64_t id, std::int64_t place) {
    Owner().SetActive(id != 0);
    _avatar->Setup(id, {.online = true});
    _place->SetText(std::to_string(place));
    // Without the check for 0, an empty slot would count as the player's own while `MyId()` is 0.
    const bool isMine = id != 0 && id == MyId();
    _myHero->SetState(isMine);
    if (isMine) Owner().SetAsLastSibling();
}

void BossEventRankingPreviewSlot::Move(float x, bool initialSetup) {
    // Needed in both cases: an animation that is still running would otherwise go on changing the
    // position set here.
    engine::tween::KillAll(Owner());
    if (initialSetup)
        Owner().SetAnchoredPosition({x, 0});
    else
        engine::tween::AnchoredX(Owner(), x, MOVE_SECONDS);
}

void BossEventRankingPreview::Describe(engine::Descriptor<BossEventRankingPreview>& d) {
    using Preview = BossEventRankingPreview;
    d.RequiredFields<&Preview::_rect, &Preview::_slot1, &Preview::_slot2, &Preview::_slot3,
                     &Preview::_slot4>();
}

void BossEventRankingPreview::Refresh(const game::model::Battle* battleEvent, std::int64_t delayedScore,
                                      bool initialSetup) {
    const std::int64_t me = MyId();
    const auto* const rules =
        battleEvent ? battleEvent->GetActions<game::model::BossEventActions>() : nullptr;
    game::model::BossEventActions::FighterList fighters;
    // Without rules the list stays empty. `FirstShown(-1, 0)` then returns -4, so the indices run
    // from -4 to -1 and all slots are hidden.
    if (rules) fighters = rules->GetFighters(me, delayedScore);
    const auto idOf = [](const auto& fighter) { return ValueOf(fighter->id); };
    const auto mine = std::ranges::find(fighters, me, idOf);
    const int count = static_cast<int>(fighters.size());
    const int first =
        FirstShown(mine == fighters.end() ? -1 : static_cast<int>(mine - fighters.begin()), count);

    const std::array<SlotRef*, 4> slots{&_slot1, &_slot2, &_slot3, &_slot4};
    std::array<float, 4> scores{};
    for (int i = 0; i < 4; ++i) {
        const int index = first + i;
        const bool isThere = index >= 0 && index < count;
        const auto fighter = isThere ? fighters[static_cast<std::size_t>(index)] : nullptr;
        const std::int64_t id = fighter ? idOf(fighter) : 0;
        const std::int64_t score = fighter ? ValueOf(fighter->score) : 0;
        // Just the player's own score is reduced, so that the slot stands where the score shown so
        // far belongs.
        scores[static_cast<std::size_t>(i)] = static_cast<float>(id == me ? score - delayedScore : score);
        (*slots[static_cast<std::size_t>(i)])->Setup(id, index + 1);
    }
    // At least 1, so that the range isn't empty if all scores are 0. Scores of 1000, 700, 400 and
    // 200 on a width of 400 put the middle slots at 250 and 100. If the first slot is empty and
    // the last has a score of 1 or more, the top isn't above the bottom, and the even shares of
    // 2/3 and 1/3 apply.
    const float top = std::max(1.0f, scores[0]);
    const float width = _rect->Size().x;
    _slot2->Move(width * ShareOf(scores[1], scores[3], top, 2.0f / 3), initialSetup);
    _slot3->Move(width * ShareOf(scores[2], scores[3], top, 1.0f / 3), initialSetup);
}

}  // namespace client
