#pragma once

#include "client/core/GamePanel.h"
#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroRenderer.h"
#include "client/wardrobe/HeroLookElement.h"
#include "client/wardrobe/HeroLookMenuButton.h"
#include "client/wardrobe/HeroViewAnimation.h"
#include "framework/ui/ScrolledSlots.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// The editor in which players dress their hero. A new look appears in all views of the hero at once, and is
/// sent to the server when the panel closes. A mount is sent when the player starts to ride it.
class HeroEditPanel final
    : public GamePanel,
      public framework::Listens<game::model::SkinsInventory, game::model::TutorialStoppedEventData,
                                game::model::Player> {
public:
    using Groups = HeroLookMenuButton::Groups;

    static void Describe(engine::Descriptor<HeroEditPanel>& d);

    HeroEditPanel();

    PanelType Type() const override { return PanelType::HeroEdit; }

    void MarkSelected(const engine::Ref<HeroLookMenuButton>& button);
    /// Shows the items of the first group.
    void MarkSelected(const Groups& groups);
    void SetGender(bool isMale);
    void OnClickActivateMount();
    void RequestRefreshedData() override;
    /// For tutorials: shows or hides a second, larger button that closes the panel.
    void ChangeTapToCloseVisible(bool state) { _tapToCloseSwitch->SetState(state); }

    void OnEvent(const game::model::SkinsInventory&) override { UpdateSelected(); }
    void OnEvent(const game::model::TutorialStoppedEventData&) override;
    void OnEvent(const game::model::Player& player) override;

private:
    using SkinGroup = game::model::SkinGroup;
    using Mount = HeroRenderer::Mount;
    using Items = std::vector<std::shared_ptr<game::model::StaticSkin>>;

    /// Identifies a slot. The id isn't enough, as several slots may hold the same item.
    struct Choice {
        int index;
        std::uint64_t id;
        bool operator==(const Choice&) const = default;
    };

    void OnEnable() override;
    void OnDisable() override;
    engine::Tween GenerateHideTween() override;

    void LoadLook();
    /// Returns the mount that the hero rides according to the player's data. Null if there is none.
    static Mount RiddenMount();
    bool IsLookKnown() const;

    void UpdateSelected();
    void Show(SkinGroup group);
    void ShowItems(SkinGroup group);
    Items GetItems(SkinGroup group) const;
    std::uint64_t GetEquippedSkin(SkinGroup group) const;
    void SelectedElement(SkinGroup group, const Choice& choice);
    void SelectedMount(const Choice& choice);
    void FillEmptyParts(game::model::PlayerSkin& skin) const;

    void UpdateLook();
    void UpdateMountUI();
    void UpdateMountStats();
    void AnimateHeroView(SkinGroup group);

    std::vector<engine::Ref<HeroLookMenuButton>> _buttons;
    engine::Ref<framework::ScrolledSlots> _slots;
    engine::Ref<framework::MultiSwitch> _activateButtonSwitch;
    engine::Ref<framework::TextSetter> _attackBonus;
    engine::Ref<framework::TextSetter> _giftBonus;
    engine::Ref<framework::TextSetter> _xpBonus;
    engine::Ref<framework::TextSetter> _duration;
    engine::Ref<framework::MultiSwitch> _isMountSwitch;
    engine::Ref<HeroViewAnimation> _heroViewAnimation;
    engine::Ref<framework::MultiSwitch> _tapToCloseSwitch;
    engine::Ref<framework::MultiSwitch> _genderSelected;
    /// Its state is the number of items.
    engine::Ref<framework::MultiSwitch> _itemsSwitch;
    /// The hero, and the crew member that the game's second variant shows as well.
    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<DrovikanRenderer> _drovikanRenderer;

    Groups _lastSelected;
    /// The look that the player has chosen so far.
    std::shared_ptr<game::model::PlayerSkin> _playerSkin;
    /// The mount that the hero rides, and the selected one, which the player may only be trying out.
    Mount _storedMount;
    Mount _selectedMount;
    std::optional<Choice> _selectedItem;
};

}  // namespace client
