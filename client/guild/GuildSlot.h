#pragma once

#include <functional>

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "engine/canvas/Label.h"
#include "engine/core/Node.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class Guild;
}

namespace client {

/// One guild in a list, with the ways into it.
class GuildSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildSlot>& d);

    /// Alerts the player who isn't ready for the guild. Also for those who come by invitation.
    static bool CheckRequiredLevel(const game::model::Guild& guild);
    /// Asks a guild to take the player in, and tells the player once it has the application.
    static void SendApplication(std::int64_t guildId);

    void Setup(std::shared_ptr<const game::model::Guild> info, bool isMyGuild, int maxGuildSize,
               std::function<void()> onTooltipStateChanged = {});

    /// Shows more of the guild.
    void Join();
    /// Asks whether the player is sure.
    void JoinImmediately();
    void SendJoinRequest();
    /// For guilds that choose their members.
    void ApplyToGuild();

    /// Each explains a number, or stops doing so.
    void ShowPowerTooltip() { Toggle(_powerTooltip); }
    void ShowMembersTooltip() { Toggle(_membersTooltip); }
    void ShowLevelTooltip() { Toggle(_levelTooltip); }
    void ChangeTooltipsVisibility(bool visible, bool notify);
    bool IsAnyTooltipActive() const;

private:
    using SwitchRef = engine::Ref<framework::MultiSwitch>;

    bool CheckRequirements() const;
    void Toggle(const SwitchRef& tooltip);
    void TellTooltipStateChanged() const;

    engine::Ref<engine::Label> _name;
    engine::Ref<framework::TextSetter> _counter;
    engine::Ref<framework::TextSetter> _power;
    engine::Ref<framework::TextSetter> _requiredLvl;
    SwitchRef _isMyGuild;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<GuildCountryFlag> _countryFlag;
    // Lists may go without these.
    engine::Ref<engine::Label> _description;
    SwitchRef _descriptionSpaceSwitch;
    SwitchRef _flagSpaceSwitch;
    SwitchRef _powerTooltip;
    SwitchRef _membersTooltip;
    SwitchRef _levelTooltip;
    SwitchRef _guildType;
    engine::Ref<engine::Node> _applyButton;

    std::shared_ptr<const game::model::Guild> _info;
    std::int64_t _guildId = 0;
    std::function<void()> _onTooltipStateChanged;
};

}  // namespace client
