#pragma once

#include "client/banners/GuildFigure.h"
#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"
#include "client/guild/GuildRankingPositionSlot.h"
#include "engine/canvas/LayoutElement.h"
#include "framework/ui/ScrollRectEx.h"
#include "framework/ui/ScrollRectSnap.h"
#include "framework/ui/Slots.h"

namespace client {

/// Shows how the player's position in the guild's ranking has changed: their row leaves its place and glides
/// to the new one.
class GuildRankingPositionChangedPanel final : public PanelWith<GuildRankingPositionChangedPanelConfig> {
public:
    static void Describe(engine::Descriptor<GuildRankingPositionChangedPanel>& d);

    PanelType Type() const override { return PanelType::GuildRankingPositionChangedPanel; }

    /// Finds the members again, in case the guild has changed while the connection was lost.
    void RequestRefreshedData() override { FindMembers(); }

private:
    using Change = GuildRankingPositionSlot::Change;

    void Setup(const GuildRankingPositionChangedPanelConfig& config) override;
    void OnEnable() override;

    void FindMembers();
    /// Shows the other members and leaves out `freePosition`, which is the player's. If `marksPassed` is set,
    /// marks the members whom the player has passed.
    void ShowMembers(int freePosition, bool marksPassed);
    void OrderMarkers();
    void SetupPlayerOnOldPosition();
    engine::Routine PlayAnimation();
    void MovePlayer();
    void ScrollToPlayer();

    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<GuildRankingPositionSlot> _playerSlot;
    /// The gaps for the player's row at its old and its new position. One closes while the other one opens.
    engine::Ref<engine::LayoutElement> _oldPositionMarker;
    engine::Ref<engine::LayoutElement> _newPositionMarker;
    engine::Ref<framework::ScrollRectEx> _scroll;
    engine::Ref<framework::ScrollRectSnap> _snap;
    engine::Ref<framework::Slots> _slots;

    std::shared_ptr<const game::model::GuildMember> _playerMember;
    /// All members except the player, in the order of the ranking.
    std::vector<std::shared_ptr<game::model::GuildMember>> _members;
    int _oldPosition = 0;
    int _newPosition = 0;
};

}  // namespace client
