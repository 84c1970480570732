#pragma once

#include "client/core/GamePanel.h"
#include "client/core/HeldValues.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/rewards/ItemSlot.h"
#include "client/shop/ChestLoaders.h"
#include "client/shop/NewLegendaryItemPopup.h"
#include "framework/core/Listens.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Opens a chest before the player's eyes: it falls, waits for the server, bursts open and throws out what
/// was in it. Each step is called by the animation of the one before. The top bar holds everything back until
/// the player has seen it.
class ChestOpeningPanel final : public PanelWith<ChestOpeningPanelConfig>,
                                public framework::Listens<game::model::ChestResult> {
public:
    static void Describe(engine::Descriptor<ChestOpeningPanel>& d);

    PanelType Type() const override { return PanelType::ChestOpeningPanel; }

    /// Called by the items' animations: the next one may start, and one has come to its end.
    void ShowNextReward();
    void OnRewardAnimationEnd();

    void Close() override;

    void OnEvent(const game::model::ChestResult&) override { SetupRewards(); }

private:
    /// The chest is a file of its own. What was in it is shown whether that comes or not.
    enum class ChestState { Awaited, Loaded, Missing };

    void Setup(const ChestOpeningPanelConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    void SetupRewards();
    void OnChestLoaded();
    void GoOnWithoutChest();
    void BeginFall();
    /// Once both the chest and what is in it are there.
    void ShowAnimation();
    void OnChestOpen();
    void ShowRewards();
    void OnAnimationEnd();
    std::vector<std::uint64_t> GetNewLegendaryItems() const;

    /// On the screen, where the first such reward lies.
    template <class TItem>
    engine::Vec2 PlaceOf() const;

    /// On when all has been shown.
    engine::Ref<framework::MultiSwitch> _tapToContinue;
    std::vector<engine::Ref<ItemSlot>> _items;
    engine::Ref<framework::MultiSwitch> _duplicatesSwitch;
    engine::Ref<framework::TextSetter> _energyFromDuplicates;
    engine::Ref<AnimatedChestLoader> _chestLoader;
    engine::Ref<NewLegendaryItemPopup> _newLegendaryItemPopup;
    engine::Ref<framework::PlayAudio> _openChestSound;
    engine::Ref<framework::PlayAudio> _openChestX10Sound;
    engine::Ref<framework::PlayAudio> _chestFallingSound;

    game::model::ItemConfigs _rewards;
    /// Of the slot whose reward was thrown out last.
    int _rewardAnimationIndex = -1;
    int _animationsToFinish = 0;
    ChestState _chestState = ChestState::Awaited;
    HeldValues _held;
};

}  // namespace client
