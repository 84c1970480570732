/*
 * Keeps the selected multiplier step, decides by the player's energy which steps can be chosen,
 * and shows a timed hint when a higher one becomes affordable. `_values` and `_energy` are
 * parallel lists read by the same index. `Refresh` loads the saved step if the player has changed
 * and then updates the hint, while `Next` moves the step and saves it.
 */
#include "client/battle/RollMultiplier.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

constexpr float TOOLTIP_SECONDS = 3;

std::int32_t CurrentEnergy() {
    return GameServices::Data(&game::model::Root::player, &game::model::Player::energy);
}

/// Returns the value at `index`, but not less than `least`. Beyond the end it returns 1.
std::int32_t ValueAt(const std::vector<std::int32_t>& values, std::int32_t index, std::int32_t least) {
    // A negative index becomes a huge unsigned number, so it also counts as beyond the end.
    const auto place = static_cast<std::size_t>(index);
    return place < values.size() ? std::max(values[place], least) : 1;
}

}  // namespace

void RollMultiplier::Describe(engine::Descriptor<RollMultiplier>& d) {
    d.RequiredFields<&RollMultiplier::_number, &RollMultiplier::_tooltipSwitch, &RollMultiplier::_tooltip,
                     &RollMultiplier::_values, &RollMultiplier::_energy>();
    d.Methods<&RollMultiplier::Next>();
}

std::int32_t RollMultiplier::GetRequiredEnergy(std::int32_t index) const {
    return ValueAt(_energy, index, 0);
}

std::int32_t RollMultiplier::GetMaxMultiplierIndex() const {
    const std::int32_t energy = CurrentEnergy();
    // Searches from the top, so the first match is the highest. With energies 0, 20, 50 and a
    // player who has 30, step 1 is returned. Step 0 needs no check, and an empty list also gives
    // 0.
    for (auto i = static_cast<std::int32_t>(_energy.size()) - 1; i > 0; --i)
        if (GetRequiredEnergy(i) <= energy) return i;
    return 0;
}

void RollMultiplier::Next() {
    // With a forced maximum of 3, steps up to 3 can be reached whatever energy is left.
    const bool isForced = _maxForcedIndex && _index < *_maxForcedIndex;
    const bool isAffordable = isForced || CurrentEnergy() >= GetRequiredEnergy(_index + 1);
    _index = isAffordable ? _index + 1 : 0;
    // Past the last step, the selection starts over at the first one.
    if (_index >= static_cast<std::int32_t>(_values.size())) _index = 0;
    if (auto* const localData = GameServices::LocalData()) localData->rollMultiplier.Set(_index);
    ShowNumber();
}

void RollMultiplier::SaveMultiplier(bool isAuto) {
    // Includes the selected step, so that it stays available even if the energy doesn't suffice
    // for it now.
    _maxForcedIndex = isAuto ? std::optional(std::max(GetMaxMultiplierIndex(), _index)) : std::nullopt;
}

void RollMultiplier::SetupTooltip() {
    // Must be set before `ChangeTooltipState`, whose text reads it through `GetMaxMultiplier`. If
    // the maximum rises from 1 to 3 while step 1 is selected, the hint shows step 3. If it falls,
    // the hint is hidden.
    _maxIndex = GetMaxMultiplierIndex();
    // The same energy may be released in several parts. The later ones must not hide the hint again.
    if (_maxIndex != _showedIndex) ChangeTooltipState(_showedIndex < _maxIndex && _index < _maxIndex);
    _showedIndex = _maxIndex;
}

void RollMultiplier::ChangeTooltipState(bool state) {
    _tooltipSwitch->SetState(state);
    // The timer of an earlier hint would otherwise hide the new one too soon.
    StopRoutine(_hiding);
    if (!state) return;
    _tooltip->SetText("\nx" + std::to_string(GetMaxMultiplier()));
    const auto hide = [this] { ChangeTooltipState(false); };
    if (auto* const runner = GameServices::CoroutineRunner())
        _hiding = runner->ScheduleWithSeconds(framework::Bind(this, hide), TOOLTIP_SECONDS);
}

void RollMultiplier::Refresh() {
    auto* const localData = GameServices::LocalData();
    const std::int64_t player = localData ? localData->playerId.Get() : 0;
    // `_player` is empty at first, so the first refresh loads the step even if the id is 0.
    if (_player != player) {
        _player = player;
        _index = localData ? localData->rollMultiplier.Get() : 0;
        ShowNumber();
    }
    SetupTooltip();
}

std::int32_t RollMultiplier::GetMultiplier(std::int32_t index) const {
    return ValueAt(_values, index, 1);
}

void RollMultiplier::ShowNumber() {
    _number->SetText(GetMultiplier());
}

}  // namespace client
