/*
 * Changes one part of a look by finding the field that holds the element's id.
 */
#include "client/banners/PredefinedGuildBannerLook.h"

namespace client {

bool PredefinedGuildBannerLook::ChangeElement(game::model::GuildBannerLookElement element, std::int32_t id) {
    std::int32_t* const field = Find(element);
    // Stores the new id and compares it with the old one: changing 3 to 5 returns true, setting 5
    // again returns false. An element without a field changes nothing and returns false too.
    return field && std::exchange(*field, id) != id;
}

std::int32_t* PredefinedGuildBannerLook::Find(game::model::GuildBannerLookElement element) {
    using Element = game::model::GuildBannerLookElement;
    switch (element) {
        case Element::Icon:
            return &_iconId;
        case Element::IconColor:
            return &_iconColorId;
        case Element::Crown:
            return &_crownId;
        case Element::Flag:
            return &_flagId;
        case Element::FlagColor:
            return &_flagColorId;
        case Element::Flag2Color:
            return &_flagColor2Id;
        default:
            return nullptr;
    }
}

}  // namespace client
