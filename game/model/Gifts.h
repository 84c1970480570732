#pragma once

#include "framework/databinding/Array.h"
#include "game/model/Gift.h"
#include "game/model/NodesById.h"

namespace game::model {

/// The player's mailbox by gift id. Reports of battles have a list of their own, and so has what only other
/// screens show. All lists begin with the newest.
class Gifts : public NodesById<Gift> {
public:
    using List = std::vector<std::shared_ptr<Gift>>;

    void Remove(std::int64_t giftId) {
        _lists.reset();
        NodesById::Remove(giftId);
    }
    void Clear() override;

    List GetGifts() const { return GetLists().main; }
    List GetBattleGifts() const { return GetLists().battle; }
    std::shared_ptr<Gift> GetNewestGift() const;
    std::shared_ptr<Gift> GetFirstHiddenGift(Gift::Group group) const;
    List GetAllHiddenGifts(Gift::Group group) const;

    // All of these leave out battles.
    std::int32_t GetUnseenGiftsCount(std::int64_t lastGiftTimestamp) const;
    List GetNewGifts(std::int64_t lastSeenTimestamp) const;
    std::int32_t GetGiftsToClaimCount() const;
    /// Those that can be claimed for less than a day.
    std::int32_t GetGiftsExpireSoonCount(std::int64_t currentTimestamp) const;

    /// False when there were none. Gifts that the client has made, with ids up to 0, stay.
    bool RemoveExpired(std::int64_t currentTimestamp);

    static bool GiftsComparer(const std::shared_ptr<Gift>& x, const std::shared_ptr<Gift>& y);

protected:
    void OnUpdate() override;

private:
    struct Lists {
        List main;
        List battle;
        List hidden;
    };

    const Lists& GetLists() const;

    /// Made when first asked for.
    mutable std::optional<Lists> _lists;
};

/// A present that the player may give to a guild mate after a roll.
class GiftToSend : public framework::NodeOf<GiftToSend> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<GiftType> type;
    framework::Leaf<std::int64_t> amount;
    framework::Leaf<std::int64_t> playerId;
};

class GiftSelect : public framework::Array<GiftToSend> {
public:
    /// Null when there is no such choice.
    std::shared_ptr<GiftToSend> GetSelection(std::int32_t index) const;
};

}  // namespace game::model
