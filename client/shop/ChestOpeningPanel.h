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

/// Shows how a chest is opened: it falls, waits for the server's response, bursts open and throws out the
/// rewards. After the response, the animation of each step starts the next one. The counters in the top bar
/// don't include the rewards until the panel closes.
class ChestOpeningPanel final : public PanelWith<ChestOpeningPanelConfig>,
                                public framework::Listens<game::model::ChestResult> {
public:
    static void Describe(engine::Descriptor<ChestOpeningPanel>& d);

    PanelType Type() const override { return PanelType::ChestOpeningPanel; }

    /// Called by the items' animations: `ShowNextReward` when the next item can start, `OnRewardAnimationEnd`
    /// when an item has finished.
    void ShowNextReward();
    void OnRewardAnimationEnd();

    void Close() override;

    void OnEvent(const game::model::ChestResult&) override { SetupRewards(); }

private:
    /// Whether the chest has been loaded from its file. The rewards are shown even if that fails.
    enum class ChestState { Awaited, Loaded, Missing };

    void Setup(const ChestOpeningPanelConfig& config) override;
    void OnEnable() override;
    void OnDisable() override;

    void SetupRewards();
    void OnChestLoaded();
    void ContinueWithoutChest();
    void BeginFall();
    /// Once the rewards have arrived, starts the chest's opening animation. If the chest is missing, shows
    /// the rewards without it.
    void ShowAnimation();
    void OnChestOpen();
    void ShowRewards();
    void OnAnimationEnd();
    std::vector<std::uint64_t> GetNewLegendaryItems() const;

    /// Returns the screen position of the first reward of this type, or the middle of the screen if none is
    /// shown.
    template <class TItem>
    engine::Vec2 PlaceOf() const;

    /// On when all rewards have been shown.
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
    /// How far `ShowNextReward` has got in `_items`.
    int _rewardAnimationIndex = -1;
    int _animationsToFinish = 0;
    ChestState _chestState = ChestState::Awaited;
    HeldValues _held;
};

}  // namespace client
