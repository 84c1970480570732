/*
 * Prepares the pictures of the mailbox and of the panel for using attack points. The functions in
 * the table feed gifts into the model as JSON updates, in the way the server would send them, and
 * then show the panel.
 */
#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"

namespace client {
namespace {

// Removes the gifts one by one through a single update. For gifts 390 and 391 it sends {"gifts":
// {"390": {"del": 1}, "391": {"del": 1}}}. The gifts must have been loaded before.
void EmptyMailbox() {
    std::string changes;
    for (const auto& gift : GameServices::Data(&game::model::Root::gifts)->GetGifts())
        changes += (changes.empty() ? "\"" : ", \"") + std::to_string(gift->id) + R"(": {"del": 1})";
    SimulateUpdate(R"({"gifts": {)" + changes + "}}");
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::Gifts},
    {PanelType::Gifts, "large",
     [] {
         SimulateUpdate(R"({"gifts": {"390": {"ts": )" + std::to_string(GameServices::GetCurrentTimestamp()) +
                        R"(, "sender": 1002, "layout": 1, "type": 1, "cnt": 900,
             "type2": 2, "cnt2": 40, "type3": 10, "cnt3": 12500, "skin1": 153, "skin2": 603}}})");
         PanelsManager::Show(PanelType::Gifts);
     },
     // After this time, the toast about the gift has disappeared.
     5},
    {PanelType::Gifts, "attacks",
     [] {
         // The beginning that all three gifts share, dated an hour ago. It stops right after
         // "type": so each use has to add the type and close the gift's brace. The last one also
         // closes the two outer objects.
         const std::string attack = R"({"ts": )" +
                                    std::to_string(GameServices::GetCurrentTimestamp() - 3600) +
                                    R"(, "sender": 1102, "layout": 1, "type": )";
         SimulateUpdate(R"({"gifts": {"391": )" + attack + R"(7, "cnt": 12500}, "392": )" + attack +
                        R"(8, "cnt": 2}, "393": )" + attack + "9}}}");
         PanelsManager::Show(PanelType::Gifts);
     }},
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
    // The span refers to a static array, so callers may keep it.
    return PICTURES;
}

}  // namespace client
