/*
 * Brings together two things that may arrive in either order: the chest's scene object and the
 * rewards from the server. Each arrival leads to `ShowAnimation`, which goes ahead only when the
 * chest is loaded or given up, there are rewards and the panel is active. From then on the
 * animations drive the panel: the chest calls `ShowRewards`, the items call for the next one and
 * report their end, and the last one leads to the legendary popup or straight to the tap prompt.
 * The counters are held back from the arrival of the rewards until the panel is closed or
 * disabled.
 */
#include "client/shop/ChestOpeningPanel.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/rewards/FindSkin.h"
#include "client/rewards/ItemExtensions.h"
#include "engine/render/View.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"
#include "game/rules/PlayerInventory.h"

namespace client {

using namespace game::model;

namespace {

constexpr int LEGENDARY = 4;

}  // namespace

void ChestOpeningPanel::Describe(engine::Descriptor<ChestOpeningPanel>& d) {
    using Panel = ChestOpeningPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_tapToContinue, &Panel::_items, &Panel::_duplicatesSwitch,
                     &Panel::_energyFromDuplicates, &Panel::_chestLoader, &Panel::_openChestSound,
                     &Panel::_openChestX10Sound, &Panel::_chestFallingSound>();
    d.Field("newLegendaryItemPopup", &Panel::_newLegendaryItemPopup).Required();
    d.Methods<&Panel::ShowNextReward, &Panel::OnRewardAnimationEnd>();
}

void ChestOpeningPanel::Setup(const ChestOpeningPanelConfig& config) {
    // The state and the old rewards are reset before the load starts, as its callbacks may run at
    // once and their result would otherwise be overwritten.
    _chestState = ChestState::Awaited;
    _rewards.clear();
    _chestLoader->LoadBundleAsync(
        config.chest, [this](AnimatedChest&) { OnChestLoaded(); }, [this] { ContinueWithoutChest(); });
    // Takes up a result that is already there, since the panel doesn't listen until it is enabled.
    // Later results come through `OnEvent`.
    SetupRewards();
}

void ChestOpeningPanel::OnEnable() {
    Listen(this);
    // The chest may have been available at once, before the panel was active. Start its animation now.
    if (_chestState == ChestState::Loaded) BeginFall();
    if (_chestState == ChestState::Missing) ShowAnimation();
}

void ChestOpeningPanel::OnDisable() {
    StopListening(this);
    // Show the rewards in the top bar, in case another screen has replaced the panel without calling `Close`.
    _held = {};
}

void ChestOpeningPanel::Close() {
    // If the rewards are there but the chest is still loading, the first call only stops the wait
    // and shows the rewards. The state is then `Missing`, so the next call really closes the
    // panel.
    if (_chestState == ChestState::Awaited && !_rewards.empty()) return ContinueWithoutChest();
    // Each value is released at the place of its reward, so this must happen while `_rewards` and
    // the items are still set up. The level is held as well but has no item, so it is let go with
    // the rest when `_held` is cleared.
    _held.Release({PlayerValue::Energy}, PlaceOf<EnergyItemConfig>());
    _held.Release({PlayerValue::Gems}, PlaceOf<GemItemConfig>());
    _held.Release({PlayerValue::Xp}, PlaceOf<XpItemConfig>());
    _held = {};
    PanelWith::Close();
}

void ChestOpeningPanel::SetupRewards() {
    auto* const result = GameServices::Writable(&Root::chestResult);
    ItemConfigs rewards = result ? result->Claim() : ItemConfigs();
    // There is nothing new, so continue with the rewards that have already been claimed.
    if (rewards.empty() && !_rewards.empty()) return;
    _newLegendaryItemPopup->Owner().SetActive(false);
    _tapToContinue->SetState(0);
    _rewards = std::move(rewards);
    for (std::size_t i = 0; i < _items.size(); ++i) {
        const ItemConfig* const reward = i < _rewards.size() ? _rewards[i].get() : nullptr;
        // Stops the animation of an earlier reward.
        _items[i]->Owner().SetActive(false);
        _items[i]->Setup(reward);
        _items[i]->Owner().SetActive(reward != nullptr);
    }
    const std::uint64_t energy = result ? result->GetEnergyFromDuplicates() : 0;
    _energyFromDuplicates->SetText(energy);
    _duplicatesSwitch->SetState(energy != 0 && !_rewards.empty());
    if (_rewards.empty()) return;
    // Adds up the gems of all rewards, so that 50 and 20 give 70.
    std::int64_t gems = 0;
    for (const auto& reward : _rewards)
        if (const auto* const won = dynamic_cast<const GemItemConfig*>(reward.get()))
            gems += static_cast<std::int64_t>(won->amount);
    // `result` can't be null here: `_rewards` is not empty, and it has just been filled from the
    // result.
    _held = HeldValues(result->UpdateNumber(),
                       {PlayerValue::Energy, PlayerValue::Xp, PlayerValue::Gems, PlayerValue::Level}, gems);
    ShowAnimation();
}

void ChestOpeningPanel::OnChestLoaded() {
    // The panel has already gone on without the chest. Starting the fall now would play the
    // rewards a second time.
    if (_chestState == ChestState::Missing) return;
    _chestState = ChestState::Loaded;
    if (IsActiveAndEnabled()) BeginFall();
}

void ChestOpeningPanel::ContinueWithoutChest() {
    // Both a failed load and `Close` can lead here. The exchange lets only the first call through,
    // so that the rewards aren't started twice.
    if (std::exchange(_chestState, ChestState::Missing) == ChestState::Missing) return;
    _chestLoader->Owner().SetActive(false);
    ShowAnimation();
}

void ChestOpeningPanel::BeginFall() {
    // The sound plays even if the rewards are still awaited. In that case `ShowAnimation` returns
    // early and is called again by `SetupRewards`.
    _chestFallingSound->Play();
    ShowAnimation();
}

void ChestOpeningPanel::ShowAnimation() {
    if (_chestState == ChestState::Awaited || _rewards.empty() || !IsActiveAndEnabled()) return;
    // Only rewards that have a slot are counted. With 10 slots, 1 reward gives 1, and 12 rewards
    // give 10.
    _animationsToFinish = static_cast<int>(std::min(_items.size(), _rewards.size()));
    AnimatedChest* const chest = _chestLoader->ItemInstance();
    // Without a chest no animation would call `ShowRewards`, so it is called directly.
    if (_chestState == ChestState::Missing || !chest) return ShowRewards();
    chest->SetShowRewardsAction(framework::Bind<&ChestOpeningPanel::ShowRewards>(this));
    chest->SetOpeningChestAction(framework::Bind<&ChestOpeningPanel::OnChestOpen>(this));
    chest->Open(_rewards.size() > 1);
}

void ChestOpeningPanel::OnChestOpen() {
    (_rewards.size() > 1 ? _openChestX10Sound : _openChestSound)->Play();
}

void ChestOpeningPanel::ShowRewards() {
    // `ShowNextReward` increments the index before using it, so -1 makes it start with item 0.
    _rewardAnimationIndex = -1;
    ShowNextReward();
}

void ChestOpeningPanel::ShowNextReward() {
    const int count = static_cast<int>(std::min(_items.size(), _rewards.size()));
    // A call starts at most one animation and returns, leaving the index at that item for the next
    // call. Once the index has passed the last shown item, further calls do nothing.
    while (++_rewardAnimationIndex < count) {
        const ItemSlot& slot = *_items[static_cast<std::size_t>(_rewardAnimationIndex)];
        const auto* const extension = slot.GetExtension<ItemAnimatorExtension>();
        if (extension) return AnimatedChest::Open(*extension->Animator(), _rewards.size() > 1);
    }
}

void ChestOpeningPanel::OnRewardAnimationEnd() {
    if (--_animationsToFinish == 0) OnAnimationEnd();
}

void ChestOpeningPanel::OnAnimationEnd() {
    std::vector<std::uint64_t> items = GetNewLegendaryItems();
    if (items.empty()) return _tapToContinue->SetState(1);
    // The prompt to continue has to wait until the popup with the new items has finished.
    const auto onFinish = [this] { _tapToContinue->SetState(1); };
    _newLegendaryItemPopup->Owner().SetActive(true);
    _newLegendaryItemPopup->Setup(std::move(items), framework::Bind(this, onFinish));
}

std::vector<std::uint64_t> ChestOpeningPanel::GetNewLegendaryItems() const {
    std::vector<std::uint64_t> ids;
    const auto* const game = GameServices::Gameplay();
    if (!game) return ids;
    for (const auto& reward : _rewards) {
        const auto skin = FindSkin(reward.get());
        // `FindSkin` gives null for a reward without a known skin, which is passed over. Qualities
        // above `LEGENDARY` count too, but duplicates and skins that the inventory doesn't regard
        // as new are left out.
        if (skin && !reward->duplicate && ValueOf(skin->quality) >= LEGENDARY &&
            game->PlayerInventory().IsItNewSkin(ValueOf(skin->id)))
            ids.push_back(ValueOf(skin->id));
    }
    return ids;
}

template <class TItem>
engine::Vec2 ChestOpeningPanel::PlaceOf() const {
    const auto found = std::ranges::find_if(
        _rewards, [](const auto& reward) { return dynamic_cast<const TItem*>(reward.get()) != nullptr; });
    const auto index = static_cast<std::size_t>(found - _rewards.begin());
    // If nothing was found, the index equals the number of rewards and fails this check: with 3
    // rewards and 10 slots, 3 < 3 is false. A reward beyond the last slot fails it too, as it
    // isn't on the screen.
    const bool isShown = index < std::min(_items.size(), _rewards.size());
    return engine::View::Main().ToScreen(isShown ? _items[index]->Owner().WorldPosition() : engine::Vec3());
}

}  // namespace client
