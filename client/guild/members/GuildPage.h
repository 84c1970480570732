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

/// Base class of `GuildPanel` and `GuildPreviewPanel`. Shows a guild's members, power and achievements.
class GuildPage : public GamePanel,
                  public framework::Listens<game::model::Guilds, framework::LocalizationChangedEvent> {
public:
    static void Describe(engine::Descriptor<GuildPage>& d);

    void RequestRefreshedData() override { SetupGuild(_guildId); }

    void OnClickTab(int index) { _tabs->SetState(index); }

    void OnEvent(const game::model::Guilds&) override { UpdateGuild(); }
    /// Updates the members' names, because those of some bots are translated.
    void OnEvent(const framework::LocalizationChangedEvent&) override { UpdateGuild(); }

protected:
    /// Shows what is loaded, and requests the latest data from the server.
    void SetupGuild(std::int64_t guildId);
    std::int64_t GuildId() const { return _guildId; }

    void OnEnable() override;
    void OnDisable() override;

    /// `guild` is null if its data isn't loaded.
    virtual void ShowGuild(const game::model::Guild* guild);
    /// Called when the server has sent the guild that `SetupGuild` requested. The page may show another one
    /// by then.
    virtual void OnGuildReceived(std::int64_t /*guildId*/) {}
    /// Returns the id of the player who looks at the page, or 0 if members can't be managed there.
    virtual std::int64_t Viewer() const { return 0; }
    framework::ScrolledSlots& Members() const { return *_slots; }

private:
    void UpdateGuild();
    /// Closes the page if the request has failed and there is no earlier data to show.
    void OnGuildRequestFailed(std::int64_t guildId);

    engine::Ref<framework::ScrolledSlots> _slots;
    /// Shown while the members are being loaded.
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
