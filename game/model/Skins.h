#pragma once

#include <span>
#include <unordered_map>

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/PlayerSkin.h"

namespace game::model {

/// A mount that a hero rides, such as a horse.
class IPlayerMount {
public:
    virtual ~IPlayerMount() = default;

    virtual std::uint64_t Id() const = 0;
    /// Negative if the mount never expires.
    virtual std::int64_t ExpiredTime() const = 0;

    bool IsActive(std::int64_t currentTimestamp) const;
};

class PlayerMount final : public framework::NodeOf<PlayerMount>, public IPlayerMount {
public:
    static void Describe(framework::NodeTable& table);

    std::uint64_t Id() const override { return ValueOf(idData); }
    std::int64_t ExpiredTime() const override { return ValueOf(expiredTimeData); }

    framework::Leaf<std::uint64_t> idData;
    framework::Leaf<std::int64_t> expiredTimeData;
};

/// A skin in the player's inventory. `amount` is 0 once the player has used up all copies.
class Skin : public framework::NodeOf<Skin> {
public:
    static void Describe(framework::NodeTable& table);

    std::uint64_t id = 0;
    std::int64_t amount = 0;
};

/// The skins that the player owns or has used up. Use the `id` in an entry, not its key in the map.
class SkinsInventory : public framework::Map<std::uint64_t, Skin> {
public:
    /// Returns the skins for this gender. Unknown skins are left out.
    std::vector<std::shared_ptr<Skin>> GetAll(const StaticSkins* staticSkins, PlayerGender gender) const;
    std::int64_t GetAmount(const StaticSkins* staticSkins, SkinGroup group) const;
};

/// The definition of a skin: its pictures, quality, group and bonuses.
class StaticSkin : public framework::NodeOf<StaticSkin> {
public:
    static void Describe(framework::NodeTable& table);

    /// Returns 0 if there is no asset for this gender. Except for skin colours, heroes of this gender then
    /// can't wear the skin.
    std::uint64_t GetAsset(PlayerGender gender) const;
    /// Returns the other gender's icon if the skin isn't for this gender, and the male one if the female one
    /// is missing. Chest keys have the current season's icon.
    std::uint64_t GetIconAsset(PlayerGender gender) const;
    bool IsForGender(PlayerGender gender) const;
    /// Returns the English name of the quality, such as "Rare". Empty for a quality without a name.
    std::string_view GetFormattedQuality() const;

    framework::Leaf<framework::Text> color1;
    framework::Leaf<framework::Text> color2;
    framework::Leaf<std::uint64_t> assetMaleId;
    framework::Leaf<std::uint64_t> assetFemaleId;
    framework::Leaf<std::uint64_t> maleIconId;
    framework::Leaf<std::uint64_t> femaleIconId;
    framework::Leaf<std::uint64_t> id;
    framework::Leaf<framework::Text> name;
    /// Every player has the skins of quality 0.
    framework::Leaf<std::int32_t> quality;
    framework::Leaf<SkinGroup> group;
    framework::Leaf<std::uint64_t> additionalSkin;
    framework::Leaf<float> attackBonus;
    framework::Leaf<float> giftBonus;
    framework::Leaf<float> xpBonus;
    /// In hours.
    framework::Leaf<std::int64_t> bonusDuration;
    framework::Leaf<bool> hideEars;
};

/// The definitions of all skins. Indexed by the first query after an update.
class StaticSkins : public framework::Array<StaticSkin> {
public:
    /// Null for an unknown skin. If several have the same id, the last one is returned.
    std::shared_ptr<StaticSkin> Get(std::uint64_t id) const;
    /// Valid until the next update.
    std::span<const std::shared_ptr<StaticSkin>> GetAllByQuality(std::int32_t quality,
                                                                 PlayerGender gender) const;
    /// Returns the id of the skin that is worn automatically with this one; 0 for none.
    std::uint64_t GetAdditionalSkin(std::uint64_t id) const;

    /// Every update calls this first.
    void Clear() override;

private:
    using ByQuality = std::unordered_map<std::int32_t, std::vector<std::shared_ptr<StaticSkin>>>;

    struct Cache {
        std::unordered_map<std::uint64_t, std::shared_ptr<StaticSkin>> byId;
        ByQuality byQualityMale;
        ByQuality byQualityFemale;
    };

    const Cache& PreloadCache() const;

    mutable std::optional<Cache> _cache;
};

}  // namespace game::model
