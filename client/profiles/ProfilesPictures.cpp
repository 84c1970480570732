/*
 * Lists the panels of this folder as pictures, some with a function that opens the panel for a
 * fixed hero.
 */
#include "client/core/HeroPanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"

namespace client {
namespace {

// The id is a template argument, so each preview is a plain function that fits into the constexpr
// table.
template <std::int64_t ID>
void Preview() {
    PanelsManager::Show(PanelType::HeroPreview, HeroPreviewPanelConfig{.heroId = ID});
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::HeroPreview, "", Preview<1101>},
    {PanelType::HeroPreview, "mate", Preview<1003>},
    {PanelType::Hero},
    {PanelType::HeroHistory, "",
     [] { PanelsManager::Show(PanelType::HeroHistory, HeroHistoryPanelConfig{.heroId = 1001}); }},
};

}  // namespace

std::span<const PanelPicture> ProfilesPictures() {
    return PICTURES;
}

}  // namespace client
