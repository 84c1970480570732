#pragma once

#include <memory>
#include <vector>

#include "client/core/Badge.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HomePopup.h"
#include "client/core/HomePopupOpener.h"
#include "framework/ui/Slots.h"
#include "game/model/Events.h"
#include "game/model/Invitations.h"

namespace client {

/// Guilds that the server recommends to the player. They arrive as automatic invitations, which no player has
/// sent.
namespace GuildRecommendations {

std::vector<std::shared_ptr<game::model::GuildInvitation>> Find();

}  // namespace GuildRecommendations

/// Shows a few of the guilds that the server recommends.
class GuildRecommendationPanel final : public HomePopup<GuildRecommendationPanelConfig> {
public:
    static void Describe(engine::Descriptor<GuildRecommendationPanel>& d);

    PanelType Type() const override { return PanelType::GuildRecommendation; }

private:
    void Setup(const GuildRecommendationPanelConfig& config) override;

    engine::Ref<framework::Slots> _slots;
};

/// After the purchase of most offers, opens the recommended guilds on the home screen, if there are any.
class GuildRecommendationPanelOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<GuildRecommendationPanelOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
};

/// Shows the home screen's button for the recommended guilds while there are any.
class GuildRecommendationHomeIcon final
    : public Badge<game::model::GuildInvitationList, game::model::GuildRecommendationSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildRecommendationHomeIcon>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override { return !GuildRecommendations::Find().empty(); }
};

/// Marks the button for the recommended guilds if there are new ones since they were last shown.
class GuildRecommendationBadge final
    : public Badge<game::model::GuildInvitationList, game::model::GuildRecommendationSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildRecommendationBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
