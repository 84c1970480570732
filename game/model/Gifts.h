#pragma once

#include "framework/databinding/Array.h"
#include "game/model/Gift.h"
#include "game/model/NodesById.h"

namespace game::model {

/// The player's gifts by id. The mailbox shows `GetGifts`; other screens show the battle reports and the
/// hidden gifts. All lists are sorted newest first.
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

    // These functions ignore battle reports and hidden gifts.
    std::int32_t GetUnseenGiftsCount(std::int64_t lastGiftTimestamp) const;
    List GetNewGifts(std::int64_t lastSeenTimestamp) const;
    std::int32_t GetGiftsToClaimCount() const;
    /// Counts the gifts whose rewards expire in less than a day.
    std::int32_t GetGiftsExpireSoonCount(std::int64_t currentTimestamp) const;

    /// Returns false if no gift had expired. Keeps gifts that the client has created, whose ids are 0 or
    /// less.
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

    /// Built when first needed after a change.
    mutable std::optional<Lists> _lists;
};

/// A present that the player can send after a roll, usually to another member of the guild.
class GiftToSend : public framework::NodeOf<GiftToSend> {
public:
    static void Describe(framework::NodeTable& table);

    framework::Leaf<GiftType> type;
    framework::Leaf<std::int64_t> amount;
    framework::Leaf<std::int64_t> playerId;
};

class GiftSelect : public framework::Array<GiftToSend> {
public:
    /// Null if there is no such choice.
    std::shared_ptr<GiftToSend> GetSelection(std::int32_t index) const;
};

}  // namespace game::model
