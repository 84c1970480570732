#include "client/rewards/RewardsPopup.h"

#include "client/core/GameServices.h"
#include "client/rewards/ItemExtensions.h"
#include "client/rewards/ItemSlot.h"
#include "engine/render/View.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

namespace {

constexpr HeldValues::Values REWARDS = {PlayerValue::Energy, PlayerValue::Xp, PlayerValue::Gems};
constexpr engine::NameHash HIDDEN("hidden");
constexpr float SECONDS_BEFORE_FIRST = 0.2f;
constexpr float SECONDS_BETWEEN = 0.07f;

/// Few rewards stand in the middle, and four in a square.
int ColumnsFor(int count) {
    return count == 4 ? 2 : std::clamp(count, 1, 3);
}

void SetHidden(const ItemSlot& slot, bool isHidden) {
    const auto* const extension = slot.GetExtension<ItemAnimatorExtension>();
    if (extension && extension->Animator()) extension->Animator()->SetBool(HIDDEN, isHidden);
}

}  // namespace

void RewardsPopup::Describe(engine::Descriptor<RewardsPopup>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&RewardsPopup::_rewards, &RewardsPopup::_grid, &RewardsPopup::_view,
                     &RewardsPopup::_label>();
    d.Fields<&RewardsPopup::_maxHeight>();
}

void RewardsPopup::Setup(const RewardsPopupConfig& config) {
    _label->SetText(config.label);
    HomePopup::Setup(config);
    ShowRewards(config.rewards);
    const auto* const player = GameServices::Data(&game::model::Root::player);
    _held = config.held || !player ? config.held : HeldValues(player->UpdateNumber(), REWARDS);
}

void RewardsPopup::Close() {
    _held.Release(REWARDS, engine::View::Main().ToScreen({}));
    HomePopup::Close();
}

void RewardsPopup::OnEnable() {
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Run(HandOut(), this);
}

void RewardsPopup::OnDisable() {
    // Another screen may have taken the popup's place.
    _held = {};
}

void RewardsPopup::ShowRewards(const game::model::ItemConfigs& rewards) {
    const int count = static_cast<int>(rewards.size());
    const auto setup = [&](ItemSlot& slot, int i) { slot.Setup(rewards[static_cast<std::size_t>(i)].get()); };
    _rewards->RebuildSlots<ItemSlot>(count, setup);
    _grid->SetColumns(ColumnsFor(count));
    _view->SetPreferredSize(1, std::min(engine::layout::PreferredSize(_grid->Owner(), 1), _maxHeight));
}

engine::Routine RewardsPopup::HandOut() {
    std::vector<engine::Ref<ItemSlot>> slots;
    _rewards->ExecuteOnEach<ItemSlot>([&](ItemSlot& slot) {
        SetHidden(slot, true);
        slots.push_back(&slot);
    });
    co_await engine::Seconds(SECONDS_BEFORE_FIRST);
    for (const auto& slot : slots) {
        if (slot) SetHidden(*slot, false);
        co_await engine::Seconds(SECONDS_BETWEEN);
    }
}

}  // namespace client
