#pragma once

#include "client/banners/GuildLabels.h"
#include "client/core/GamePanel.h"
#include "client/core/WaitingSign.h"
#include "client/guild/members/GuildAchivements.h"
#include "client/guild/members/GuildMemberSlot.h"
#include "framework/core/Listens.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/ui/ScrolledSlots.h"

namespace game::model {
class Guilds;
}

namespace client {

/// What a guild's own page and its preview have in common: who belongs to it, how strong it is and what it
/// has achieved.
class GuildPage : public GamePanel,
                  public framework::Listens<game::model::Guilds, framework::LocalizationChangedEvent> {
public:
    static void Describe(engine::Descriptor<GuildPage>& d);

    void RequestRefreshedData() override { SetupGuild(_guildId); }

    void OnClickTab(int index) { _tabs->SetState(index); }

    void OnEvent(const game::model::Guilds&) override { UpdateGuild(); }
    /// Straw men have other names in another language.
    void OnEvent(const framework::LocalizationChangedEvent&) override { UpdateGuild(); }

protected:
    /// Shows what is known, and asks the server for the rest.
    void SetupGuild(std::int64_t guildId);
    std::int64_t GuildId() const { return _guildId; }

    void OnEnable() override;
    void OnDisable() override;

    /// Null for a guild that isn't known.
    virtual void ShowGuild(const game::model::Guild* guild);
    /// The server has answered what `SetupGuild` asked about a guild.
    virtual void OnGuildReceived(std::int64_t /*guildId*/) {}
    /// In whose name members can be managed.
    virtual std::int64_t Viewer() const { return 0; }
    framework::ScrolledSlots& Members() const { return *_slots; }

private:
    void UpdateGuild();
    /// Nothing can be told of a guild that isn't known here either.
    void OnGuildRefused(std::int64_t guildId);

    engine::Ref<framework::ScrolledSlots> _slots;
    /// For the members.
    engine::Ref<WaitingSign> _waiting;
    engine::Ref<engine::Label> _guildPower;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<engine::Label> _guildDescription;
    engine::Ref<framework::TextSetter> _membersCount;
    engine::Ref<framework::MultiSwitch> _tabs;
    engine::Ref<GuildAchivements> _achivements;
    engine::Ref<GuildCountryFlag> _countryFlag;
    engine::Ref<framework::MultiSwitch> _flagSpaceSwitch;
    std::int64_t _guildId = 0;
};

}  // namespace client
