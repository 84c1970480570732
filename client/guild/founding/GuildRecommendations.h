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

/// Guilds that the server finds suitable for the player come as invitations that nobody has sent.
namespace GuildRecommendations {

std::vector<std::shared_ptr<game::model::GuildInvitation>> Find();

}  // namespace GuildRecommendations

/// A few guilds that suit the player.
class GuildRecommendationPanel final : public HomePopup<GuildRecommendationPanelConfig> {
public:
    static void Describe(engine::Descriptor<GuildRecommendationPanel>& d);

    PanelType Type() const override { return PanelType::GuildRecommendation; }

private:
    void Setup(const GuildRecommendationPanelConfig& config) override;

    engine::Ref<framework::Slots> _slots;
};

/// After a purchase: who has paid may want a guild to go with it, if one has invited them.
class GuildRecommendationPanelOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<GuildRecommendationPanelOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
};

/// The way there from the home screen.
class GuildRecommendationHomeIcon final
    : public Badge<game::model::GuildInvitationList, game::model::GuildRecommendationSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildRecommendationHomeIcon>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override { return !GuildRecommendations::Find().empty(); }
};

/// Whether the player hasn't seen one of them yet.
class GuildRecommendationBadge final
    : public Badge<game::model::GuildInvitationList, game::model::GuildRecommendationSeenEventData> {
public:
    static void Describe(engine::Descriptor<GuildRecommendationBadge>& d) { d.Base<Badge>(); }

private:
    bool IsShown() const override;
};

}  // namespace client
