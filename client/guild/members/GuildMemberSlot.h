#pragma once

#include "client/heroes/HeroImage.h"
#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/TextSetter.h"

namespace game {
class GuildActions;
}
namespace game::model {
class Guild;
class GuildMember;
}  // namespace game::model

namespace client {

/// A member's row on a guild's page: name, rank and when they last played. The guild's leaders can manage
/// other members here.
class GuildMemberSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildMemberSlot>& d);

    /// The viewer's rights over a member. They determine the entries of the row's menu; for `Unavailable`,
    /// there is no menu.
    enum class ManagementMenuState {
        GuildMasterToDeputy,
        GuildMasterToMember,
        DeputyToMember,
        BotMenu,
        Unavailable
    };
    static ManagementMenuState GetManagementMenuState(const game::model::Guild& guild,
                                                      const game::model::GuildMember& member,
                                                      std::int64_t myId);

    /// `myId` is the player who looks at the page, or 0 if members can't be managed there. Closes the menu.
    void Setup(const game::model::Guild& guild, std::shared_ptr<const game::model::GuildMember> member,
               int no, std::int64_t myId);

    /// Whether the viewer can manage this member.
    bool IsManaged() const;

    /// Shows what the viewer can do with this member, and scrolls until the whole menu is in sight.
    void OpenMenu();
    // These ask for confirmation first.
    void Kick();
    void MakeGuildMaster();
    void MakeDeputy();
    void DemoteDeputy();

private:
    using SwitchRef = engine::Ref<framework::MultiSwitch>;

    void UpdateOnlineIndicator();
    void Ask(const char* question, void (*act)(game::GuildActions& actions, std::int64_t memberId)) const;

    engine::Ref<framework::TextSetter> _name;
    SwitchRef _isGuildMaster;
    SwitchRef _isDeputy;
    engine::Ref<HeroImage> _heroImage;
    engine::Ref<UserAvatar> _userAvatar;
    // Optional: rows in previews of guilds only have `_lastOnline`.
    engine::Ref<LastOnlineTimeIndicator> _lastOnline;
    SwitchRef _isMySlot;
    SwitchRef _menuOpened;
    SwitchRef _managementMenuStateSwitch;
    SwitchRef _canMakeAnotherDeputySwitch;

    std::shared_ptr<const game::model::GuildMember> _guildMember;
};

}  // namespace client
