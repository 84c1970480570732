/*
 * Combines the skins in the player's inventory with those common to all players, and tracks which
 * are new. A skin is new while its id is missing from the stored `seenSkins`. Separately,
 * `playerSkins` keeps the ids from the last inventory update, so that a newly arrived id can be
 * noticed and its time stored in `newSkinTs`. `HasNewSkinsSince` needs both: a late enough time
 * and a skin that is still unseen.
 */
#include "game/rules/PlayerInventory.h"

#include <algorithm>

#include "game/localdata/StoredTime.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace game {
namespace {

// The quality that marks skins which every player has, whether or not they are in the inventory.
constexpr std::int32_t COMMON_TO_ALL = 0;
/// The most copies of one skin that are listed. Nobody looks through more, and each takes up a cell in the
/// wardrobe.
constexpr std::int64_t MOST_COPIES = 99;

bool Contains(const LocalDataManager::SkinIds& ids, std::uint64_t id) {
    return std::ranges::find(ids, id) != ids.end();
}

}  // namespace

PlayerInventory::PlayerInventory(const model::Root& data, LocalDataManager& localDataManager,
                                 framework::EventsHub* eventsHub)
    : _data(data), _localDataManager(localDataManager) {
    if (!eventsHub) return;
    eventsHub->Subscribe<model::SkinsInventory>(this);
    eventsHub->Subscribe<model::StaticSkins>(this);
}

bool PlayerInventory::IsMountActive(std::uint64_t skinId) const {
    const auto mount = _data.player ? _data.player->mount : nullptr;
    return mount && mount->Id() == skinId && mount->IsActive(_data.GetServerTime());
}

bool PlayerInventory::HasSkin(std::uint64_t id) const {
    // Amounts are ignored here, unlike in `GetSkins` and `IsAnyNew`.
    return _data.skinsInventory &&
           std::ranges::any_of(_data.skinsInventory->Value(),
                               [id](const auto& entry) { return entry.second->id == id; });
}

PlayerInventory::StaticSkinList PlayerInventory::GetSkins(model::SkinGroup group, bool disableStacking,
                                                          model::PlayerGender gender) const {
    StaticSkinList skins;
    if (!_data.staticSkins) return skins;
    for (const auto& owned : GetOwned(gender)) {
        const bool isRidden = IsMountActive(owned->id);
        // The mount being ridden stays listed even when no copies are left in the inventory.
        if (owned->amount <= 0 && !isRidden) continue;
        const auto skin = _data.staticSkins->Get(owned->id);
        if (ValueOf(skin->group) != group) continue;
        const std::int64_t copies = std::clamp<std::int64_t>(owned->amount, 0, MOST_COPIES);
        // An amount of 2 gives 2 entries, or 3 if the mount is also being ridden. An amount of 250
        // is cut to 99, or 100 with the ridden one. A ridden mount with amount 0 gives 1.
        const std::int64_t count = disableStacking ? copies + isRidden : 1;
        skins.insert(skins.end(), static_cast<std::size_t>(count), skin);
    }
    // Common skins follow the owned ones. One that is also in the inventory is already listed and
    // must not appear twice.
    for (const auto& skin : _data.staticSkins->GetAllByQuality(COMMON_TO_ALL, gender)) {
        const auto isSame = [id = ValueOf(skin->id)](const auto& known) { return ValueOf(known->id) == id; };
        if (ValueOf(skin->group) == group && std::ranges::none_of(skins, isSame)) skins.push_back(skin);
    }
    return skins;
}

bool PlayerInventory::IsItNewSkin(std::uint64_t id) const {
    // The id 0 stands for no skin, so it is never new and `MarkSkinAsSeen` never stores it.
    return id != 0 && !Contains(_localDataManager.seenSkins.Get(), id);
}

void PlayerInventory::MarkSkinAsSeen(std::uint64_t id) {
    if (IsItNewSkin(id)) _localDataManager.seenSkins.Modify([id](auto& ids) { ids.push_back(id); });
}

// Makes the skin new in both senses: the stored time moves forward for `HasNewSkinsSince`, and the
// id leaves the seen list.
void PlayerInventory::MarkAsNew(std::uint64_t id) {
    StoreNewSkinTime();
    _localDataManager.seenSkins.Modify([id](auto& ids) { std::erase(ids, id); });
}

bool PlayerInventory::IsSomethingNew() const {
    return IsSomethingNew(model::PlayerGender::Male) || IsSomethingNew(model::PlayerGender::Female);
}

bool PlayerInventory::IsSomethingNew(model::PlayerGender gender) const {
    return IsAnyNew(gender, [](const model::StaticSkin&) { return true; });
}

bool PlayerInventory::IsSomethingNew(std::span<const model::SkinGroup> groups,
                                     model::PlayerGender gender) const {
    return IsAnyNew(gender, [groups](const model::StaticSkin& skin) {
        return std::ranges::find(groups, ValueOf(skin.group)) != groups.end();
    });
}

bool PlayerInventory::HasNewSkinsSince(std::int64_t seenTimestamp) const {
    const std::int64_t now = _data.GetServerTime();
    // The comparison is strict, so a skin that arrived in the same second as `seenTimestamp`
    // doesn't count.
    return PlausibleTimeOrZero(seenTimestamp, now) <
               PlausibleTimeOrZero(_localDataManager.newSkinTs.Get(), now) &&
           IsSomethingNew();
}

void PlayerInventory::OnEvent(const model::SkinsInventory& inventory) {
    // An empty inventory must not replace the known ids, or the next full one would make every
    // skin look newly arrived.
    if (inventory.Value().IsEmpty()) return;
    LocalDataManager::SkinIds owned;
    for (const auto& [key, skin] : inventory.Value()) owned.push_back(skin->id);
    const auto& known = _localDataManager.playerSkins.Get();
    // The comparison has to happen before `Set` overwrites the known ids. With 5 and 7 known, an
    // inventory of 5, 7 and 9 stores the time because of 9. An inventory of only 5 stores no time
    // but forgets 7, so 7 counts as an arrival if it returns.
    if (std::ranges::any_of(owned, [&](std::uint64_t id) { return !Contains(known, id); }))
        StoreNewSkinTime();
    _localDataManager.playerSkins.Set(std::move(owned));
}

void PlayerInventory::OnEvent(const model::StaticSkins& staticSkins) {
    // Skins that every player has don't count as new.
    _localDataManager.seenSkins.Modify([&](LocalDataManager::SkinIds& seen) {
        for (const auto gender : {model::PlayerGender::Male, model::PlayerGender::Female})
            for (const auto& skin : staticSkins.GetAllByQuality(COMMON_TO_ALL, gender))
                if (const std::uint64_t id = ValueOf(skin->id); id != 0 && !Contains(seen, id))
                    seen.push_back(id);
    });
}

std::vector<std::shared_ptr<model::Skin>> PlayerInventory::GetOwned(model::PlayerGender gender) const {
    if (!_data.skinsInventory) return {};
    // Both callers return early without static skins, so the pointer passed here isn't null.
    return _data.skinsInventory->GetAll(_data.staticSkins.get(), gender);
}

bool PlayerInventory::IsAnyNew(model::PlayerGender gender, const Filter& filter) const {
    if (!_data.staticSkins) return false;
    const auto isNew = [&](const auto& skin) { return filter(*skin) && IsItNewSkin(ValueOf(skin->id)); };
    // A used-up skin isn't new, even if it is the mount being ridden.
    const auto isNewOwned = [&](const auto& owned) {
        return owned->amount > 0 && isNew(_data.staticSkins->Get(owned->id));
    };
    return std::ranges::any_of(_data.staticSkins->GetAllByQuality(COMMON_TO_ALL, gender), isNew) ||
           std::ranges::any_of(GetOwned(gender), isNewOwned);
}

void PlayerInventory::StoreNewSkinTime() {
    // The server's time is 0 until it has been received, and storing that would overwrite a real
    // time.
    if (const std::int64_t now = _data.GetServerTime(); now > 1) _localDataManager.newSkinTs.Set(now);
}

}  // namespace game
