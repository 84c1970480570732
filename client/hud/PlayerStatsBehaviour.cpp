#include "client/hud/PlayerStatsBehaviour.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "client/shop/ShopPanelConfigs.h"
#include "engine/core/Engine.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/PlayerOffers.h"

namespace client {

using framework::Bind;
using game::model::Root;

namespace {

/// In which a screen may still say that it wants to present the change.
constexpr int FRAMES_BEFORE_APPLYING = 10;
/// Nobody releases a change any more when so many updates have come since.
constexpr int REMEMBERED_UPDATES = 200;

bool IsPanelLoading() {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    return manager && manager->IsLoadingPanel();
}

template <class... Args>
void Log(std::string_view format, const Args&... args) {
    if (auto* const log = framework::Services::Log()) log->Info(framework::SafeFormat(format, args...));
}

}  // namespace

void PlayerStatsBehaviour::Describe(engine::Descriptor<PlayerStatsBehaviour>& d) {
    using Bar = PlayerStatsBehaviour;
    d.RequiredFields<&Bar::_energyAnimator, &Bar::_xpAnimator, &Bar::_gemsAnimator, &Bar::_shieldsAnimator>();
    d.Fields<&Bar::_name, &Bar::_energy, &Bar::_xp, &Bar::_gems, &Bar::_shields, &Bar::_xpProgressBar,
             &Bar::_xpSafeTimer, &Bar::_avatar, &Bar::_energyBadgeSwitch, &Bar::_gemsBadgeSwitch>();
    d.Methods<&Bar::OnClickEnergy, &Bar::OnClickGems>();
}

void PlayerStatsBehaviour::OnClickEnergy() {
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToEnergyConfig());
}

void PlayerStatsBehaviour::OnClickGems() {
    PanelsManager::Show(PanelType::Shop, ShopPanelScrollToGemsConfig());
}

void PlayerStatsBehaviour::Awake() {
    Listen(this);
    if (const auto* const player = GameServices::Data(&Root::player)) OnEvent(*player);
}

void PlayerStatsBehaviour::OnEvent(const game::model::Player& player) {
    if (_avatar)
        _avatar->Setup(ValueOf(player.id), {.level = true, .levelUpdates = false, .countryFlag = true});
    if (_name) _name->SetText(ValueOf(player.name).value_or(""));
    RefreshXpProtection(player);
    Log("getting player data update: {0}", player.UpdateNumber());

    const PlayerDataDiff diff = PlayerDataDiff::Create(player);
    if (_currentLevel < 0 && _changes.empty()) return ShowFirst(diff);
    ForgetOldChanges(diff.updateNumber);
    if (_finalEnergy != diff.energyFinal) {
        _finalEnergy = diff.energyFinal;
        AddChange(diff, UpdateType::Energy);
    }
    if (_currentXp != diff.xpFinal) AddChange(diff, UpdateType::Xp);
    if (_currentGems != diff.gemsFinal) AddChange(diff, UpdateType::Gems);
    if (_currentShields != diff.shieldsFinal) AddChange(diff, UpdateType::Shields);
    if (_currentLevel != diff.level) AddChange(diff, UpdateType::Level);
}

void PlayerStatsBehaviour::OnEvent(const game::model::Setup&) {
    if (_energyCounter.shown >= 0) ShowEnergy(_energyCounter.shown);
}

void PlayerStatsBehaviour::OnEvent(const EnergyUpdateExecute& release) {
    const auto diff = GetAndRemoveStatChange(release, UpdateType::Energy, &PlayerDataDiff::energyDiff);
    if (!diff) return;
    if (!release.animateCurrency) return Count(_energyCounter, diff->energyFinal);
    const auto onCollectStarted = [this, diff](float duration) {
        Count(_energyCounter, diff->energyFinal, duration);
    };
    _energyAnimator->Animate(release.animationStart, Bind(this, onCollectStarted), diff->energyDiff);
}

void PlayerStatsBehaviour::OnEvent(const XpUpdateExecute& release) {
    const auto diff = GetAndRemoveStatChange(release, UpdateType::Xp, &PlayerDataDiff::xpDiff);
    if (!diff) return;
    if (!release.animateCurrency) return UpdateXp(*diff);
    _currentXp = Fly(*_xpAnimator, release, diff->xpDiff, diff->xpFinal,
                     Bind(this, [this, diff] { UpdateXp(*diff); }));
}

void PlayerStatsBehaviour::OnEvent(const GemsUpdateExecute& release) {
    const auto diff = GetAndRemoveStatChange(release, UpdateType::Gems, &PlayerDataDiff::gemsDiff);
    if (!diff) return;
    const auto onCollectStarted = [this, diff](float duration) {
        Count(_gemsCounter, diff->gemsFinal, duration);
    };
    _currentGems =
        Fly(*_gemsAnimator, release, diff->gemsDiff, diff->gemsFinal, Bind(this, onCollectStarted));
}

void PlayerStatsBehaviour::OnEvent(const ShieldsUpdateExecute& release) {
    const auto diff = GetAndRemoveStatChange(release, UpdateType::Shields, &PlayerDataDiff::shieldsDiff);
    if (!diff) return;
    const auto onCollectStarted = [this, diff] { UpdateShields(diff->shieldsFinal); };
    _currentShields =
        Fly(*_shieldsAnimator, release, diff->shieldsDiff, diff->shieldsFinal, Bind(this, onCollectStarted));
}

void PlayerStatsBehaviour::OnEvent(const LevelUpdateExecute& release) {
    const auto diff = GetAndRemoveStatChange(release, UpdateType::Level, &PlayerDataDiff::level);
    if (diff) UpdateLevel(diff->level);
}

void PlayerStatsBehaviour::ShowFirst(const PlayerDataDiff& diff) {
    _finalEnergy = diff.energyFinal;
    _currentGems = diff.gemsFinal;
    Show(_energyCounter, diff.energyFinal);
    Show(_gemsCounter, diff.gemsFinal);
    UpdateXp(diff);
    UpdateShields(diff.shieldsFinal);
    UpdateLevel(diff.level);
}

void PlayerStatsBehaviour::AddChange(const PlayerDataDiff& diff, UpdateType type) {
    Log("will update player stat: {0}", engine::EnumName(type));
    Change& change = _changes[{diff.updateNumber, type}];
    change.diff = diff;
    auto* const runner = GameServices::CoroutineRunner();
    if (change.isHeldBack || !runner) return;
    runner->Stop(change.application);
    change.application = runner->Run(ApplyLater(this, diff, type));
}

engine::Routine PlayerStatsBehaviour::ApplyLater(engine::Ref<PlayerStatsBehaviour> bar, PlayerDataDiff diff,
                                                 UpdateType type) {
    // A panel that is still loading may be the one that wants to present it.
    for (int frames = 0; frames < FRAMES_BEFORE_APPLYING; frames = IsPanelLoading() ? 0 : frames + 1)
        co_await engine::NextFrame();
    if (!bar) co_return;
    Log("updating player data after delay, type: {0}", engine::EnumName(type));
    bar->Apply(diff, type);
}

void PlayerStatsBehaviour::Apply(const PlayerDataDiff& diff, UpdateType type) {
    switch (type) {
        case UpdateType::Xp:
            return UpdateXp(diff);
        case UpdateType::Energy:
            return Count(_energyCounter, diff.energyFinal);
        case UpdateType::Gems:
            _currentGems = diff.gemsFinal;
            return Count(_gemsCounter, diff.gemsFinal);
        case UpdateType::Shields:
            return UpdateShields(diff.shieldsFinal);
        case UpdateType::Level:
            return UpdateLevel(diff.level);
    }
}

void PlayerStatsBehaviour::ForgetOldChanges(std::int32_t number) {
    std::erase_if(_changes, [number](const auto& entry) {
        return !entry.second.isHeldBack && entry.first.number < number - REMEMBERED_UPDATES;
    });
}

void PlayerStatsBehaviour::WaitForUpdate(const DataUpdateDelayEventData& delay, UpdateType type) {
    if (delay.updateNumber == 0) return;
    Log("top stats: wait for update number: {0} type: {1}", delay.updateNumber, engine::EnumName(type));
    Change& change = _changes[{delay.updateNumber, type}];
    change.isHeldBack = true;
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(change.application);
}

template <class T>
std::optional<PlayerDataDiff> PlayerStatsBehaviour::GetAndRemoveStatChange(const DataUpdateExecute& release,
                                                                           UpdateType type,
                                                                           T PlayerDataDiff::*part) {
    const auto removed = _changes.extract({release.updateNumber, type});
    if (!removed) return std::nullopt;
    Change& change = removed.mapped();
    if (!change.diff || (*change.diff).*part == 0) return std::nullopt;
    // Nobody has held it back, so it may still wait to show by itself.
    if (auto* const runner = GameServices::CoroutineRunner()) runner->Stop(change.application);
    return change.diff;
}

std::int64_t PlayerStatsBehaviour::Fly(CurrencyAnimator& animator, const DataUpdateExecute& release,
                                       std::int64_t amount, std::int64_t value,
                                       std::function<void(float)> onCollectStarted) {
    return animator.Animate(release.animationStart, std::move(onCollectStarted), amount) ? value : -1;
}

void PlayerStatsBehaviour::Count(Counter& counter, std::int64_t value, float duration) {
    auto* const runner = GameServices::CoroutineRunner();
    if (!runner) return;
    runner->Stop(counter.counting);
    counter.counting = runner->Run(AnimateCounter(this, counter, value, duration));
}

engine::Routine PlayerStatsBehaviour::AnimateCounter(engine::Ref<PlayerStatsBehaviour> bar, Counter& counter,
                                                     std::int64_t end, float duration) {
    // A counter that has shown nothing yet begins at 0.
    const std::int64_t start = std::max<std::int64_t>(counter.shown, 0);
    const engine::Clock& clock = bar->GetEngine().GetClock();
    for (float elapsed = 0; elapsed < duration; elapsed += clock.Delta()) {
        const double way = static_cast<double>(end - start) * static_cast<double>(elapsed / duration);
        bar->Show(counter, start + static_cast<std::int64_t>(way));
        co_await engine::NextFrame();
        if (!bar) co_return;
    }
    bar->Show(counter, end);
}

void PlayerStatsBehaviour::Show(Counter& counter, std::int64_t value) {
    counter.shown = value;
    (this->*counter.show)(value);
}

void PlayerStatsBehaviour::ShowEnergy(std::int64_t value) {
    if (!_energy) return;
    const auto* const setup = GameServices::Data(&Root::setup);
    const auto limit = setup ? std::optional(ValueOf(setup->energyLimit)) : std::nullopt;
    _energy->SetText(value, limit);
}

void PlayerStatsBehaviour::ShowGems(std::int64_t value) {
    if (_gems) _gems->SetText(value);
}

void PlayerStatsBehaviour::UpdateXp(const PlayerDataDiff& diff) {
    _currentXp = diff.xpFinal;
    const std::int64_t span = diff.xpForNextLevel - diff.xpForCurrentLevel;
    const std::int64_t gained = span != 0 ? diff.xpFinal - diff.xpForCurrentLevel : 0;
    if (_xp) _xp->SetText(gained, span);
    const double share = span != 0 ? static_cast<double>(gained) / static_cast<double>(span) : 0;
    if (_xpProgressBar) _xpProgressBar->SetValue(static_cast<float>(share));
}

void PlayerStatsBehaviour::UpdateShields(std::int32_t count) {
    _currentShields = count;
    if (_shields) _shields->SetState(count);
}

void PlayerStatsBehaviour::UpdateLevel(std::int32_t level) {
    _currentLevel = level;
    if (_avatar) _avatar->UpdateLevel(level);
}

void PlayerStatsBehaviour::RefreshXpProtection(const game::model::Player& player) {
    if (!_xpSafeTimer) return;
    const std::int64_t end = ValueOf(player.xpSaveTimestamp);
    if (end < GameServices::GetCurrentTimestamp()) return _xpSafeTimer->StopAndHideTimer();
    _xpSafeTimer->SetTimer(GameServices::GetCurrentTimestamp, end, {});
}

void PlayerStatsBehaviour::RefreshBadges() {
    auto* const game = GameServices::Gameplay();
    if (_energyBadgeSwitch)
        _energyBadgeSwitch->SetState(game && game->PlayerOffers().energyOffers.GetPromoOffer());
    if (_gemsBadgeSwitch)
        _gemsBadgeSwitch->SetState(game && game->PlayerOffers().gemOffers.IsPromoOfferAvailable());
}

}  // namespace client
