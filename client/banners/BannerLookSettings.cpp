/*
 * Lets content fill the lists of banner pieces and colours, and finds entries by the ids in a
 * banner's look. Both lookups share one range check, so an id without an entry gives null.
 */
#include "client/banners/BannerLookSettings.h"

namespace client {
namespace {

// With three items, the indices 0 to 2 give a pointer, while -1 and 3 give null. The pointer leads
// into the list itself, so it is valid only as long as the list isn't changed.
template <class T>
const T* ItemAt(const std::vector<T>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? &list[static_cast<std::size_t>(index)] : nullptr;
}

}  // namespace

void GuildBannerLookItem::Describe(engine::Descriptor<GuildBannerLookItem>& d) {
    d.Fields<&GuildBannerLookItem::icon, &GuildBannerLookItem::texture, &GuildBannerLookItem::color>();
}

void GuildBannerCrownSetting::Describe(engine::Descriptor<GuildBannerCrownSetting>& d) {
    d.Fields<&GuildBannerCrownSetting::crownTop, &GuildBannerCrownSetting::crownLeft,
             &GuildBannerCrownSetting::crownRight>();
}

// Because ids are positions, new entries belong at the end of a list. Inserting or removing one in
// the middle changes the look of existing banners.
void GuildBannerLookSettings::Describe(engine::Descriptor<GuildBannerLookSettings>& d) {
    d.Fields<&GuildBannerLookSettings::flags, &GuildBannerLookSettings::icons,
             &GuildBannerLookSettings::flag1Colors, &GuildBannerLookSettings::flag2Colors,
             &GuildBannerLookSettings::iconColors, &GuildBannerLookSettings::crownPreviews,
             &GuildBannerLookSettings::crowns>();
}

const GuildBannerLookItem* GuildBannerLookSettings::GetItem(const GuildBannerLookItems& list, int index) {
    return ItemAt(list, index);
}

const GuildBannerCrownSetting* GuildBannerLookSettings::GetCrown(int crownIndex) const {
    return ItemAt(crowns, crownIndex);
}

void DrovikBannerLookSettings::Describe(engine::Descriptor<DrovikBannerLookSettings>& d) {
    d.Fields<&DrovikBannerLookSettings::icons, &DrovikBannerLookSettings::colors>();
}

}  // namespace client
