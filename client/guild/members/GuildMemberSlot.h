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

/// A member of a guild: who that is, what rank they have and when they were last there. Those who lead the
/// guild can decide about the others here.
class GuildMemberSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildMemberSlot>& d);

    /// What the viewer may do with a member; each state has entries of its own in the row's menu.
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

    /// `myId` is the viewer, or 0 where the guild is only looked at. Closes the menu.
    void Setup(const game::model::Guild& guild, std::shared_ptr<const game::model::GuildMember> member,
               int no, std::int64_t myId);

    /// Whether the viewer can do something with this member.
    bool IsManaged() const;

    /// With what the viewer can do, all of it in sight.
    void OpenMenu();
    // Each asks first whether the player is sure.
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
    // Rows that are only looked at go without these.
    engine::Ref<LastOnlineTimeIndicator> _lastOnline;
    SwitchRef _isMySlot;
    SwitchRef _menuOpened;
    SwitchRef _managementMenuStateSwitch;
    SwitchRef _canMakeAnotherDeputySwitch;

    std::shared_ptr<const game::model::GuildMember> _guildMember;
};

}  // namespace client
