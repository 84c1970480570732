#pragma once

#include <functional>
#include <span>

#include "game/localdata/LocalDataManager.h"
#include "game/model/Skins.h"

namespace game {

namespace model {
class Root;
}

/// The skins that the player can wear, and which of them are new.
class PlayerInventory final : public framework::IEventListener<model::SkinsInventory>,
                              public framework::IEventListener<model::StaticSkins>,
                              public framework::WeakTarget {
public:
    using StaticSkinList = std::vector<std::shared_ptr<model::StaticSkin>>;

    PlayerInventory(const model::Root& data, LocalDataManager& localDataManager,
                    framework::EventsHub* eventsHub);

    /// Whether the player is riding this mount now.
    bool IsMountActive(std::uint64_t skinId) const;
    /// Also true if the player has used up all copies.
    bool HasSkin(std::uint64_t id) const;
    /// Includes the skins that every player has. Lists a skin only once, unless `disableStacking` is set: it
    /// is then listed once for each copy, up to a limit. The mount that the player is riding counts as a
    /// copy.
    StaticSkinList GetSkins(model::SkinGroup group, bool disableStacking, model::PlayerGender gender) const;

    bool IsItNewSkin(std::uint64_t id) const;
    void MarkSkinAsSeen(std::uint64_t id);
    void MarkAsNew(std::uint64_t id);
    bool IsSomethingNew() const;
    bool IsSomethingNew(model::PlayerGender gender) const;
    bool IsSomethingNew(std::span<const model::SkinGroup> groups, model::PlayerGender gender) const;
    /// Whether the player has got a new skin since `seenTimestamp`, and hasn't seen all new skins yet.
    bool HasNewSkinsSince(std::int64_t seenTimestamp) const;

    void OnEvent(const model::SkinsInventory& inventory) override;
    void OnEvent(const model::StaticSkins& staticSkins) override;

private:
    using Filter = std::function<bool(const model::StaticSkin& skin)>;

    std::vector<std::shared_ptr<model::Skin>> GetOwned(model::PlayerGender gender) const;
    bool IsAnyNew(model::PlayerGender gender, const Filter& filter) const;
    /// Stores the current time. The hero badges compare it with the times at which the player last saw the
    /// hero's screens.
    void StoreNewSkinTime();

    const model::Root& _data;
    LocalDataManager& _localDataManager;
};

}  // namespace game
