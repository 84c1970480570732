#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/gifts/GiftsRegistration.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {
namespace {

void EmptyMailbox() {
    std::string changes;
    for (const auto& gift : GameServices::Data(&game::model::Root::gifts)->GetGifts())
        changes += (changes.empty() ? "\"" : ", \"") + std::to_string(gift->id) + R"(": {"del": 1})";
    TellGame(R"({"gifts": {)" + changes + "}}");
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::Gifts},
    {PanelType::Gifts, "empty",
     [] {
         EmptyMailbox();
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
