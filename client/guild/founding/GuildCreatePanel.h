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

/// The form in which players found a guild: its name, its description and who may join.
class GuildCreatePanel : public HomePopup<GuildCreatePanelConfig> {
public:
    static void Describe(engine::Descriptor<GuildCreatePanel>& d);

    PanelType Type() const override { return PanelType::GuildCreate; }

    /// Founds the guild, and restarts the game after a success.
    void CreateGuild();
    void UpdateGuild();
    void EditGuildBanner();
    /// Open or close the lists of levels and guild types. `OnClickBlocker` closes both.
    void ChooseReqLevel();
    void ChooseGuildType();
    void OnClickBlocker();
    /// Gives up founding a guild: closes this screen and the one before it.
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
    /// In characters. Names must be longer than this.
    int _minGuildNameLength = 3;
    engine::Ref<framework::TextSetter> _guildCreateCost;
    engine::Ref<framework::TextSetter> _ownGems;
    /// Warns players who found a guild that they will leave their current one.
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
    /// Counts how often the panel was opened, so that a late response to `UpdateGuild` doesn't close it after
    /// it has been opened again.
    int _opening = 0;
};

/// The form of `GuildCreatePanel`, but for changing the player's existing guild.
class GuildEditPanel final : public GuildCreatePanel {
public:
    static void Describe(engine::Descriptor<GuildEditPanel>& d) { d.Base<GuildCreatePanel>(); }

    PanelType Type() const override { return PanelType::GuildEdit; }
};

}  // namespace client
