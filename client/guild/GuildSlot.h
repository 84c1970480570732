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

/// A guild in a list, with buttons to join it or to apply.
class GuildSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildSlot>& d);

    /// Returns whether the player's level is high enough for the guild, and shows an alert if it isn't. Also
    /// called before the player accepts an invitation.
    static bool CheckRequiredLevel(const game::model::Guild& guild);
    /// Applies to a guild, and shows an alert once the guild has the application. Calls `onFailed` if the
    /// request fails, so that the player can try again.
    static void SendApplication(std::int64_t guildId, std::function<void()> onFailed);

    void Setup(std::shared_ptr<const game::model::Guild> info, bool isMyGuild, int maxGuildSize);

    /// Opens the guild's preview, with a button to join or apply where possible.
    void Join();
    /// Joins the guild after asking whether the player is sure.
    void JoinImmediately();
    void SendJoinRequest();
    /// Applies to a guild whose leaders decide on new members.
    void ApplyToGuild();

    /// Opens the tooltip that explains the guild's numbers.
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
    // Optional: templates may leave these out.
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
