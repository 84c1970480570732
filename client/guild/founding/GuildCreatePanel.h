#pragma once

#include "client/banners/GuildFigure.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HomePopup.h"
#include "engine/canvas/InputField.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"

namespace game {
struct GuildSettings;
}

namespace client {

/// What a guild calls itself, says of itself and asks of newcomers. Here the player founds one.
class GuildCreatePanel : public HomePopup<GuildCreatePanelConfig> {
public:
    static void Describe(engine::Descriptor<GuildCreatePanel>& d);

    PanelType Type() const override { return PanelType::GuildCreate; }

    /// The game then starts anew, in the new guild.
    void CreateGuild();
    void UpdateGuild();
    void EditGuildBanner();
    /// These open their lists, or close them.
    void ChooseReqLevel();
    void ChooseGuildType();
    void OnClickBlocker();
    /// Gives up founding a guild, together with the screen before this one.
    void CloseGuildCreate();
    void ValuesChanged();

private:
    using GuildType = game::model::GuildType;

    void Setup(const GuildCreatePanelConfig& config) override;
    void OnEnable() override;
    void OnDisable() override { OnClickBlocker(); }

    game::GuildSettings Entered() const;
    bool CanPay() const;
    void ShowBanner();
    void ShowChoices();
    void Toggle(framework::MultiSwitch& list);

    engine::Ref<engine::InputField> _nameInput;
    engine::Ref<engine::InputField> _descriptionInput;
    engine::Ref<framework::TextSetter> _nameCharacterLimitText;
    engine::Ref<framework::TextSetter> _descriptionCharacterLimitText;
    engine::Ref<framework::MultiSwitch> _createSwitch;
    /// Names are longer than this.
    int _minGuildNameLength = 3;
    engine::Ref<framework::TextSetter> _guildCreateCost;
    engine::Ref<framework::TextSetter> _ownGems;
    /// Tells who founds a guild that the present one is lost by that.
    engine::Ref<engine::Node> _leavesGuild;
    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<framework::TextSetter> _requiredLevelLabel;
    engine::Ref<framework::MultiSwitch> _chooseReqLevelSwitch;
    engine::Ref<framework::ScrolledSlots> _requiredLevels;
    engine::Ref<framework::TextSetter> _guildTypeLabel;
    engine::Ref<framework::MultiSwitch> _chooseGuildTypeSwitch;
    engine::Ref<framework::ScrolledSlots> _guildTypeSlots;
    engine::Ref<framework::MultiSwitch> _blocker;

    bool _isEditMode = false;
    std::shared_ptr<game::model::IGuildBannerLook> _newGuildBanner;
    std::int32_t _reqLevel = 0;
    GuildType _guildType = GuildType::Open;
    /// Counts them, because answers may come late.
    int _opening = 0;
};

/// The same for the player's own guild.
class GuildEditPanel final : public GuildCreatePanel {
public:
    static void Describe(engine::Descriptor<GuildEditPanel>& d) { d.Base<GuildCreatePanel>(); }

    PanelType Type() const override { return PanelType::GuildEdit; }
};

}  // namespace client
