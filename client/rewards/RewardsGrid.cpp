/*
 * Builds a slot for each reward, fits the columns and the height of the view to them, and reveals
 * the slots one at a time. `Setup` fills the grid, while enabling the component starts `HandOut`,
 * which collects the slots that exist at that moment, hides them and shows them again in the same
 * order.
 */
#include "client/rewards/RewardsGrid.h"

#include <algorithm>

#include "client/rewards/ItemExtensions.h"
#include "client/rewards/ItemSlot.h"

namespace client {
namespace {

constexpr float SECONDS_BEFORE_FIRST = 0.2f;
constexpr float SECONDS_BETWEEN = 0.07f;

/// Returns up to three columns. Four rewards form a square.
int ColumnsFor(int count) {
    return count == 4 ? 2 : std::clamp(count, 1, 3);
}

void SetHidden(const ItemSlot& slot, bool isHidden) {
    if (const auto* const moves = slot.GetExtension<ItemAnimatorExtension>()) moves->SetHidden(isHidden);
}

}  // namespace

void RewardsGrid::Describe(engine::Descriptor<RewardsGrid>& d) {
    d.RequiredFields<&RewardsGrid::_slots, &RewardsGrid::_grid, &RewardsGrid::_view,
                     &RewardsGrid::_maxHeight>();
}

void RewardsGrid::Setup(const game::model::ItemConfigs& rewards) {
    _slots->RebuildSlots<ItemSlot>(rewards, [](ItemSlot& slot, const auto& item) { slot.Setup(item.get()); });
    _grid->SetColumns(ColumnsFor(static_cast<int>(rewards.size())));
    // Measured last, as the height depends on the slots and the columns. With a `_maxHeight` of
    // 500, content of 300 gives a view of 300, and content of 800 gives 500.
    _view->SetPreferredSize(1, std::min(engine::layout::PreferredSize(_grid->Owner(), 1), _maxHeight));
}

void RewardsGrid::OnEnable() {
    StartRoutine(HandOut());
}

engine::Routine RewardsGrid::HandOut() {
    std::vector<engine::Ref<ItemSlot>> slots;
    _slots->ExecuteOnEach<ItemSlot>([&](ItemSlot& slot) {
        SetHidden(slot, true);
        slots.push_back(&slot);
    });
    co_await engine::Seconds(SECONDS_BEFORE_FIRST);
    for (const auto& slot : slots) {
        // The routine is suspended between slots, so a slot may be gone by its turn.
        if (slot) SetHidden(*slot, false);
        co_await engine::Seconds(SECONDS_BETWEEN);
    }
}

}  // namespace client
