#pragma once

#include "client/core/GamePanel.h"
#include "client/core/PanelConfigs.h"
#include "client/core/WaitingSign.h"
#include "client/guild/GuildSlot.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/ScrollRect.h"
#include "framework/core/Listens.h"
#include "framework/ui/Slots.h"

namespace game::model {
class GuildInvitationList;
class GuildSearchResult;
class Guilds;
class PlayersInfo;
}  // namespace game::model

namespace client {

/// The screen on which players look for a guild. It shows their invitations and other guilds, the most
/// suitable ones first. Players can also search by name.
class GuildSearchPanel
    : public PanelWith<GuildSearchPanelConfig>,
      public framework::Listens<game::model::GuildSearchResult, game::model::GuildInvitationList,
                                game::model::Guilds, game::model::PlayersInfo> {
public:
    static void Describe(engine::Descriptor<GuildSearchPanel>& d);

    PanelType Type() const override { return PanelType::GuildSearch; }
    void RequestRefreshedData() override { SendSearch(); }

    void Search();
    void ShowTooltipOnFirstSlot();
    void OnScrollValueChanged();

    void OnEvent(const game::model::GuildSearchResult&) override { RefreshSlots(); }
    void OnEvent(const game::model::GuildInvitationList&) override { ShowInvitations(_showsInvitations); }
    void OnEvent(const game::model::Guilds&) override { Complete(); }
    void OnEvent(const game::model::PlayersInfo&) override { Complete(); }

protected:
    void Setup(const GuildSearchPanelConfig& config) override;
    virtual void SetupSlot(GuildSlot& slot, std::int64_t guildId, int index);
    virtual void OnSearch(std::string_view /*query*/) {}
    /// Whether guilds are listed and the player isn't typing a name to search for.
    bool OffersGuilds() const;

private:
    using SwitchRef = engine::Ref<framework::MultiSwitch>;

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    /// Returns the text in the search field, without the spaces that keyboards add around it.
    std::string_view Query() const;
    void SendSearch();
    /// If `areShown` is true, shows all invitations. Otherwise, as during a search by name, shows only those
    /// from guilds that were found.
    void ShowInvitations(bool areShown);
    void RefreshSlots();
    /// Fills in missing data: guilds and players may arrive later than the lists that refer to them.
    void Complete();
    static void MarkInvitationsAsSeen();

    engine::Ref<engine::ScrollRect> _list;
    engine::Ref<framework::Slots> _slots;
    engine::Ref<WaitingSign> _waiting;
    engine::Ref<framework::Slots> _invitationSlots;
    engine::Ref<engine::InputField> _inputField;
    SwitchRef _noGuildsSwitch;
    // Set by the panel's config. Templates may leave them out.
    SwitchRef _createGuildSwitch;
    SwitchRef _showBottomSwitch;
    SwitchRef _tapToCloseSwitch;
    bool _isSearchByName = false;
    bool _showsInvitations = true;
    bool _isIncomplete = false;
};

}  // namespace client
