/*
 * Sorts the gifts from the id map into three lists, main, battle and hidden, and answers most
 * queries from them. GetLists builds the lists on first use and keeps them in a cache that shares
 * the gift objects with the map. Clear, Remove and OnUpdate drop this cache, so any new way of
 * changing the map has to do so as well. The file also covers the presents that the player can
 * choose to send.
 */
#include "game/model/Gifts.h"

#include <algorithm>
#include <iterator>
#include <tuple>

#include "game/model/GiftDetails.h"

namespace game::model {

void Gifts::Clear() {
    _lists.reset();
    NodesById::Clear();
}

std::shared_ptr<Gift> Gifts::GetNewestGift() const {
    const List& gifts = GetLists().main;
    return gifts.empty() ? nullptr : gifts.front();
}

std::shared_ptr<Gift> Gifts::GetFirstHiddenGift(Gift::Group group) const {
    // Filtering keeps the order of the hidden list, so the first match is the newest gift of its
    // group.
    const List gifts = GetAllHiddenGifts(group);
    return gifts.empty() ? nullptr : gifts.front();
}

Gifts::List Gifts::GetAllHiddenGifts(Gift::Group group) const {
    List gifts;
    std::ranges::copy_if(GetLists().hidden, std::back_inserter(gifts),
                         [group](const auto& gift) { return gift->GetGroup() == group; });
    return gifts;
}

std::int32_t Gifts::GetUnseenGiftsCount(std::int64_t lastGiftTimestamp) const {
    return static_cast<std::int32_t>(GetNewGifts(lastGiftTimestamp).size());
}

Gifts::List Gifts::GetNewGifts(std::int64_t lastSeenTimestamp) const {
    List gifts;
    std::ranges::copy_if(GetLists().main, std::back_inserter(gifts), [lastSeenTimestamp](const auto& gift) {
        // A gift with exactly the last seen timestamp counts as seen.
        return gift->timestamp > lastSeenTimestamp;
    });
    return gifts;
}

std::int32_t Gifts::GetGiftsToClaimCount() const {
    return static_cast<std::int32_t>(
        std::ranges::count_if(GetLists().main, [](const auto& gift) { return gift->HasRewardToClaim(); }));
}

std::int32_t Gifts::GetGiftsExpireSoonCount(std::int64_t currentTimestamp) const {
    constexpr std::int64_t DAY_IN_SECONDS = 86400;
    return static_cast<std::int32_t>(std::ranges::count_if(GetLists().main, [=](const auto& gift) {
        // A gift with 86399 seconds left counts, one with 86400 doesn't. There is no lower limit,
        // so a gift that has run out passes the time test until RemoveExpired takes it away.
        return gift->HasRewardToClaim() && gift->HasEnd() &&
               gift->SecondsToExpire(currentTimestamp) < DAY_IN_SECONDS;
    }));
}

bool Gifts::RemoveExpired(std::int64_t currentTimestamp) {
    // Collected first, because calling Remove inside the loop would change the map while it is
    // being iterated.
    List expired;
    for (const auto& [id, gift] : Value())
        if (id > 0 && gift->HasEnd() && gift->SecondsToExpire(currentTimestamp) <= 0) expired.push_back(gift);
    if (expired.empty()) return false;
    for (const auto& gift : expired) Remove(gift->id);
    return true;
}

bool Gifts::GiftsComparer(const std::shared_ptr<Gift>& x, const std::shared_ptr<Gift>& y) {
    // Compares the timestamp first and the id on a tie: (100, 7) comes before (100, 5), which
    // comes before (90, 9).
    return std::tie(x->timestamp, x->id) > std::tie(y->timestamp, y->id);
}

void Gifts::OnUpdate() {
    _lists.reset();
    NodesById::OnUpdate();
}

// The returned reference points into the cache and is valid only until the next reset of `_lists`.
const Gifts::Lists& Gifts::GetLists() const {
    if (_lists) return *_lists;
    Lists& lists = _lists.emplace();
    for (const auto& [id, gift] : Value()) {
        // Visibility is tested first, so a battle report that isn't visible ends up in `hidden`,
        // not in `battle`.
        const bool isBattle = gift->GetGroup() == Gift::Group::Battle;
        (!gift->IsVisible() ? lists.hidden : isBattle ? lists.battle : lists.main).push_back(gift);
    }
    for (List* const list : {&lists.main, &lists.battle, &lists.hidden})
        std::ranges::sort(*list, GiftsComparer);
    return lists;
}

void GiftToSend::Describe(framework::NodeTable& table) {
    table.Add("t", &GiftToSend::type);
    table.Add("v", &GiftToSend::amount);
    table.Add("pl", &GiftToSend::playerId);
}

std::shared_ptr<GiftToSend> GiftSelect::GetSelection(std::int32_t index) const {
    // A negative index turns into a huge unsigned number, so the single comparison below rejects
    // it along with indexes past the end.
    const auto position = static_cast<std::size_t>(index);
    return position < Value().size() ? Value()[position] : nullptr;
}

}  // namespace game::model
