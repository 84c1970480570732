#pragma once

#include "client/banners/GuildBanner.h"
#include "client/banners/GuildLabels.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/core/Node.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "framework/ui/Tooltip.h"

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
    /// Asks a guild to take the player in, and tells the player once it has the application. Where it hasn't
    /// got it, the player may try again.
    static void SendApplication(std::int64_t guildId, std::function<void()> onFailed);

    void Setup(std::shared_ptr<const game::model::Guild> info, bool isMyGuild, int maxGuildSize);

    /// Shows more of the guild.
    void Join();
    /// Asks whether the player is sure.
    void JoinImmediately();
    void SendJoinRequest();
    /// For guilds that choose their members.
    void ApplyToGuild();

    /// Explains all its numbers at once.
    void ShowTooltips();
    void CloseTooltips();

private:
    bool CheckRequirements() const;
    void ShowDescription(const std::string& description);

    engine::Ref<engine::Label> _name;
    engine::Ref<framework::TextSetter> _counter;
    engine::Ref<framework::TextSetter> _power;
    engine::Ref<framework::TextSetter> _requiredLvl;
    engine::Ref<framework::MultiSwitch> _isMyGuild;
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<GuildCountryFlag> _countryFlag;
    // Lists may go without these.
    engine::Ref<engine::Label> _description;
    engine::Ref<engine::LayoutElement> _descriptionLayout;
    engine::Ref<framework::MultiSwitch> _flagSpaceSwitch;
    engine::Ref<framework::Tooltip> _tooltips;
    engine::Ref<framework::MultiSwitch> _guildType;
    engine::Ref<framework::TextSetter> _membersFromMyCountryCount;
    engine::Ref<CountryFlagImage> _myCountryFlag;
    engine::Ref<engine::Node> _applyButton;

    std::shared_ptr<const game::model::Guild> _info;
    std::int64_t _guildId = 0;
};

}  // namespace client
