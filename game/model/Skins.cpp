/*
 * Answers questions about skins and mounts by joining the player's inventory with the static
 * definitions. Inventory entries hold just an id and an amount, so gender and group come from the
 * definition with the same id. The definitions are indexed on the first query, by id and by
 * quality for each gender, and clearing the list drops that index. Chest keys take their icon from
 * the current season in the data warehouse instead of from their own definition.
 */
#include "game/model/Skins.h"

#include "framework/core/FindService.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Root.h"
#include "game/model/Season.h"

namespace game::model {
namespace {

std::uint64_t GetChestKeyIcon() {
    const auto* const warehouse = framework::FindService<GameDataWarehouse>();
    if (!warehouse) return 0;
    const Root& data = warehouse->Data();
    // Without a current season, number 0 is looked up. A gap anywhere in this chain ends in icon
    // 0.
    const auto* const season =
        data.staticSeasons ? data.staticSeasons->Find(data.season ? ValueOf(data.season->no) : 0) : nullptr;
    return season ? (*season)->chestKeyIcon : 0;
}

}  // namespace

bool IPlayerMount::IsActive(std::int64_t currentTimestamp) const {
    const std::int64_t end = ExpiredTime();
    // The end is exclusive: with 500, the mount is active at 499 but not at 500. Only negative
    // values mean no end, so 0 is a normal end time.
    return end < 0 || currentTimestamp < end;
}

void PlayerMount::Describe(framework::NodeTable& table) {
    table.Add("id", &PlayerMount::idData);
    table.Add("ts", &PlayerMount::expiredTimeData);
}

void Skin::Describe(framework::NodeTable& table) {
    table.Add("Id", &Skin::id);
    table.Add("c", &Skin::amount);
}

std::vector<std::shared_ptr<Skin>> SkinsInventory::GetAll(const StaticSkins* staticSkins,
                                                          PlayerGender gender) const {
    std::vector<std::shared_ptr<Skin>> skins;
    if (!staticSkins) return skins;
    for (const auto& [key, skin] : Value()) {
        const auto staticSkin = staticSkins->Get(skin->id);
        // The amount isn't checked, so skins that are used up are returned as well.
        if (staticSkin && staticSkin->IsForGender(gender)) skins.push_back(skin);
    }
    return skins;
}

std::int64_t SkinsInventory::GetAmount(const StaticSkins* staticSkins, SkinGroup group) const {
    if (!staticSkins) return 0;
    std::int64_t amount = 0;
    for (const auto& [key, skin] : Value()) {
        // Besides saving the lookup, this keeps a negative amount from lowering the total.
        if (skin->amount < 1) continue;
        const auto staticSkin = staticSkins->Get(skin->id);
        if (staticSkin && ValueOf(staticSkin->group) == group) amount += skin->amount;
    }
    return amount;
}

void StaticSkin::Describe(framework::NodeTable& table) {
    table.Add("c1", &StaticSkin::color1);
    table.Add("c2", &StaticSkin::color2);
    table.Add("fm", &StaticSkin::assetMaleId);
    table.Add("ff", &StaticSkin::assetFemaleId);
    table.Add("fi", &StaticSkin::maleIconId);
    table.Add("ffi", &StaticSkin::femaleIconId);
    table.Add("id", &StaticSkin::id);
    table.Add("n", &StaticSkin::name);
    table.Add("q", &StaticSkin::quality);
    table.Add("t", &StaticSkin::group);
    table.Add("eskin", &StaticSkin::additionalSkin);
    table.Add("bon_att", &StaticSkin::attackBonus);
    table.Add("bon_gift", &StaticSkin::giftBonus);
    table.Add("bon_xp", &StaticSkin::xpBonus);
    table.Add("dur", &StaticSkin::bonusDuration);
    table.Add("he", &StaticSkin::hideEars);
}

std::uint64_t StaticSkin::GetAsset(PlayerGender gender) const {
    return ValueOf(gender == PlayerGender::Female ? assetFemaleId : assetMaleId);
}

std::uint64_t StaticSkin::GetIconAsset(PlayerGender gender) const {
    if (ValueOf(group) == SkinGroup::ChestKey) return GetChestKeyIcon();
    const std::uint64_t male = ValueOf(maleIconId);
    const std::uint64_t female = ValueOf(femaleIconId);
    // A male icon is returned here even if it is 0; the fallback below covers the other cases. For
    // example, a female hero with a skin that has only a male asset gets the male icon first, and
    // the female one if that is 0.
    if (gender == PlayerGender::Male && IsForGender(gender)) return male;
    const bool isFemaleFirst = gender == PlayerGender::Male || IsForGender(gender);
    const std::uint64_t first = isFemaleFirst ? female : male;
    return first != 0 ? first : isFemaleFirst ? male : female;
}

bool StaticSkin::IsForGender(PlayerGender gender) const {
    // Skin colours suit both genders even without an asset, so a caller can't conclude from true
    // that `GetAsset` returns something.
    return ValueOf(group) == SkinGroup::SkinColor || GetAsset(gender) != 0;
}

std::string_view StaticSkin::GetFormattedQuality() const {
    switch (ValueOf(quality)) {
        case 1:
            return "Common";
        case 2:
            return "Uncommon";
        case 3:
            return "Rare";
        case 4:
            return "Epic";
        default:
            return {};
    }
}

std::shared_ptr<StaticSkin> StaticSkins::Get(std::uint64_t id) const {
    const Cache& cache = PreloadCache();
    const auto found = cache.byId.find(id);
    return found == cache.byId.end() ? nullptr : found->second;
}

std::span<const std::shared_ptr<StaticSkin>> StaticSkins::GetAllByQuality(std::int32_t quality,
                                                                          PlayerGender gender) const {
    const Cache& cache = PreloadCache();
    // Every gender value other than `Male` uses the female lists.
    const ByQuality& skins = gender == PlayerGender::Male ? cache.byQualityMale : cache.byQualityFemale;
    const auto found = skins.find(quality);
    if (found == skins.end()) return {};
    return found->second;
}

std::uint64_t StaticSkins::GetAdditionalSkin(std::uint64_t id) const {
    const auto skin = Get(id);
    return skin ? ValueOf(skin->additionalSkin) : 0;
}

void StaticSkins::Clear() {
    // The index shares ownership of the skins and would otherwise go on returning the old
    // definitions.
    _cache.reset();
    Array::Clear();
}

const StaticSkins::Cache& StaticSkins::PreloadCache() const {
    if (_cache) return *_cache;
    Cache& cache = _cache.emplace();
    for (const auto& skin : Value()) {
        const std::int32_t quality = ValueOf(skin->quality);
        cache.byId[ValueOf(skin->id)] = skin;
        // A skin for both genders goes into both lists, and one for neither can be found only by
        // id. Duplicate ids overwrite each other in `byId` but stay separate entries here.
        if (skin->IsForGender(PlayerGender::Male)) cache.byQualityMale[quality].push_back(skin);
        if (skin->IsForGender(PlayerGender::Female)) cache.byQualityFemale[quality].push_back(skin);
    }
    return cache;
}

}  // namespace game::model
