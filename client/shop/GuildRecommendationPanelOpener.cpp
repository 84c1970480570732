/*
 * Opens the guild recommendation panel if the flag in the local data is set, no tutorial is active
 * and there is an automatic invitation. Otherwise OpenPopup reports false and leaves the flag
 * alone, so a later call can still succeed.
 */
#include "client/shop/GuildRecommendationPanelOpener.h"

#include <algorithm>

#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Invitations.h"
#include "game/model/Root.h"

namespace client {
namespace {

bool IsInvitedByServer() {
    const auto* const invitations = GameServices::Data(&game::model::Root::guildInvitationList);
    // One automatic invitation is enough, and null entries are skipped.
    return invitations && std::ranges::any_of(invitations->Value(), [](const auto& invitation) {
               return invitation && invitation->IsAuto();
           });
}

}  // namespace

void GuildRecommendationPanelOpener::OpenPopup(std::function<void(bool isOpened)> onOpen,
                                               std::function<void()> onClose) {
    auto* const localData = GameServices::LocalData();
    const bool isDue = localData && localData->showGuildRecommendationPanel &&
                       !GameServices::IsAnyTutorialActive() && IsInvitedByServer();
    if (!isDue) return onOpen(false);
    // Cleared before the result of opening is known, so the panel is not tried again until the
    // flag is set anew.
    localData->showGuildRecommendationPanel = false;
    Open(PanelType::GuildRecommendation,
         framework::MakeConfig(GuildRecommendationPanelConfig{true, std::move(onClose)}), std::move(onOpen));
}

}  // namespace client
