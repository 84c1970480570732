#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/gifts/GiftsRegistration.h"

namespace client {
namespace {

constexpr PanelPicture PICTURES[] = {
    {PanelType::Gifts},
    {PanelType::Gifts, "empty",
     [] {
         TellGame(R"({"gifts": null})");
         PanelsManager::Show(PanelType::Gifts);
     }},
    {PanelType::UseAttackPointsPanel, "",
     [] { PanelsManager::Show(PanelType::UseAttackPointsPanel, UseAttackPointsPanelConfig()); }},
};

}  // namespace

std::span<const PanelPicture> GiftsPictures() {
    return PICTURES;
}

}  // namespace client
