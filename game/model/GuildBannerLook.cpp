/*
 * Reads, writes and compares banners through one table that ties each element to its field and its
 * getter. The state node uses the field pointers, while the helper functions go through the
 * interface and so work with every implementation. The order of the rows determines the node's
 * items, the raw id list and the picture key, so moving a row changes all three.
 */
#include "game/model/GuildBannerLook.h"

#include <iterator>

namespace game::model {

namespace {

/// The parts and colours of a banner, in the order in which the server sends and receives them.
constexpr struct {
    GuildBannerLookElement element;
    std::int32_t GuildBannerLook::*field;
    std::int32_t (IGuildBannerLook::*get)() const;
} ELEMENTS[] = {
    {GuildBannerLookElement::Icon, &GuildBannerLook::iconId, &IGuildBannerLook::IconId},
    {GuildBannerLookElement::IconColor, &GuildBannerLook::iconColorId, &IGuildBannerLook::IconColorId},
    {GuildBannerLookElement::Crown, &GuildBannerLook::crownId, &IGuildBannerLook::CrownId},
    {GuildBannerLookElement::Flag, &GuildBannerLook::flagId, &IGuildBannerLook::FlagId},
    {GuildBannerLookElement::FlagColor, &GuildBannerLook::flagColorId, &IGuildBannerLook::FlagColorId},
    {GuildBannerLookElement::Flag2Color, &GuildBannerLook::flagColor2Id, &IGuildBannerLook::FlagColor2Id},
};

}  // namespace

void GuildBannerLook::Describe(framework::NodeTable& table) {
    // The items are added without names, so only their position in ELEMENTS tells them apart.
    for (const auto& part : ELEMENTS) table.AddItem(part.field).KeepFirstValue();
}

// Returns true even if the element already had this id. `None` has no row in the table and gives
// false.
bool GuildBannerLook::ChangeElement(GuildBannerLookElement element, std::int32_t id) {
    for (const auto& part : ELEMENTS) {
        if (part.element != element) continue;
        this->*part.field = id;
        return true;
    }
    return false;
}

namespace GuildBannerLookExtension {

void Set(IGuildBannerLook& banner, const IGuildBannerLook* other) {
    if (!other) return;
    // The result is ignored, so an element that the target banner doesn't have is skipped and the
    // others are still copied.
    for (const auto& part : ELEMENTS) banner.ChangeElement(part.element, (other->*part.get)());
}

bool IsSame(const IGuildBannerLook& banner, const IGuildBannerLook* other) {
    // Without the null check, a missing banner would yield six zeros and equal a banner whose ids
    // are all 0.
    return other && GetRawData(&banner) == GetRawData(other);
}

std::vector<std::int32_t> GetRawData(const IGuildBannerLook* banner) {
    std::vector<std::int32_t> ids;
    // Going through GetElementId makes a null banner yield six zeros.
    for (const auto& part : ELEMENTS) ids.push_back(GetElementId(banner, part.element));
    return ids;
}

std::int32_t GetElementId(const IGuildBannerLook* banner, GuildBannerLookElement element) {
    if (!banner) return 0;
    for (const auto& part : ELEMENTS)
        if (part.element == element) return (banner->*part.get)();
    return 0;
}

std::string GenerateKey(const IGuildBannerLook* banner) {
    std::string key;
    if (!banner) return key;
    for (const std::int32_t id : GetRawData(banner)) {
        // The separator keeps different banners apart: ids 1 and 12 start the key with 1_12, ids
        // 11 and 2 with 11_2.
        if (!key.empty()) key += '_';
        key += std::to_string(id);
    }
    return key;
}

}  // namespace GuildBannerLookExtension
}  // namespace game::model
