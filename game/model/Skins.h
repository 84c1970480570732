#pragma once

#include <span>
#include <unordered_map>

#include "framework/databinding/Array.h"
#include "framework/databinding/Map.h"
#include "framework/databinding/NodeOf.h"
#include "framework/databinding/Primitive.h"
#include "game/model/PlayerSkin.h"

namespace game::model {

/// What a hero rides.
class IPlayerMount {
public:
    virtual ~IPlayerMount() = default;

    virtual std::uint64_t Id() const = 0;
    /// Below 0 for one that stays forever.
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

/// One kind of skin that the player owns.
class Skin : public framework::NodeOf<Skin> {
public:
    static void Describe(framework::NodeTable& table);

    std::uint64_t id = 0;
    std::int64_t amount = 0;
};

/// The skins that the player owns. What counts is the id in an entry, not its key.
class SkinsInventory : public framework::Map<std::uint64_t, Skin> {
public:
    /// Without those that are unknown.
    std::vector<std::shared_ptr<Skin>> GetAll(const StaticSkins* staticSkins, PlayerGender gender) const;
    std::int64_t GetAmount(const StaticSkins* staticSkins, SkinGroup group) const;
};

/// What there is to know of a skin.
class StaticSkin : public framework::NodeOf<StaticSkin> {
public:
    static void Describe(framework::NodeTable& table);

    /// 0 when heroes of this gender can't wear it.
    std::uint64_t GetAsset(PlayerGender gender) const;
    /// The other gender's icon where there is none.
    std::uint64_t GetIconAsset(PlayerGender gender) const;
    bool IsForGender(PlayerGender gender) const;
    /// Empty for a quality that has no name.
    std::string_view GetFormattedQuality() const;

    framework::Leaf<framework::Text> color1;
    framework::Leaf<framework::Text> color2;
    framework::Leaf<std::uint64_t> assetMaleId;
    framework::Leaf<std::uint64_t> assetFemaleId;
    framework::Leaf<std::uint64_t> maleIconId;
    framework::Leaf<std::uint64_t> femaleIconId;
    framework::Leaf<std::uint64_t> id;
    framework::Leaf<framework::Text> name;
    /// Every player has those of quality 0.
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

/// The catalogue of skins, indexed at the first question after an update.
class StaticSkins : public framework::Array<StaticSkin> {
public:
    /// Null for an unknown skin. The last of several with the same id.
    std::shared_ptr<StaticSkin> Get(std::uint64_t id) const;
    /// Valid until the next update.
    std::span<const std::shared_ptr<StaticSkin>> GetAllByQuality(std::int32_t quality,
                                                                 PlayerGender gender) const;
    /// The skin that comes along with this one, 0 for none.
    std::uint64_t GetAdditionalSkin(std::uint64_t id) const;

    /// Each update clears first, too.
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
