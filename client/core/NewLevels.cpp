#include "client/core/NewLevels.h"

#include <algorithm>
#include <utility>

#include "client/core/FurtherLevelEventData.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/RollResultEventData.h"
#include "framework/core/Bind.h"
#include "game/model/BattleMove.h"
#include "game/model/Events.h"
#include "game/model/Rewards.h"
#include "game/model/Root.h"

namespace client {

void NewLevels::ShowRolledLevel(HeldValues held, std::function<void()> onClose) {
    if (auto* const levels = GameServices::GetService<NewLevels>())
        levels->Show({levels->_rolledLevel, std::move(onClose), std::move(held)});
}

std::optional<HeldValues> NewLevels::TakeWaitingLevel() {
    auto* const levels = GameServices::GetService<NewLevels>();
    if (!levels || levels->_waitingLevels.empty()) return {};
    const auto level = levels->_waitingLevels.back();
    levels->_waitingLevels.pop_back();
    levels->_rolledLevel = level->rewards;
    return level->held;
}

void NewLevels::OnEvent(const RollResultEventData& roll) {
    // After a critical attack, the panel that presents the attack opens the popup for the new level itself.
    if (!roll.wasLevelUp || roll.rewardType == game::model::RollSlotType::Crit) return;
    if (roll.showLevelUpDelay <= 0) return ShowRolledLevel(roll.held);
    const auto show = [this, held = roll.held, start = _panels->StartCount()] {
        if (start == _panels->StartCount()) ShowRolledLevel(held);
    };
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithSeconds(framework::Bind(this, show), roll.showLevelUpDelay);
}

void NewLevels::Awake() {
    _panels = Owner().Get<PanelsManager>();
    GameServices::AddService<NewLevels>(this);
    Listen(this);
    if (const auto* const data = GameServices::Data())
        data->afterUpdateEvent.Subscribe<&NewLevels::OnDataUpdated>(this);
}

void NewLevels::OnDataUpdated() {
    const auto& data = *GameServices::Data();
    if (!data.IsInLatestUpdate(data.levelUpRewards)) return;
    const auto rewards = data.levelUpRewards->Copy();
    if (data.levelUpRewards->wasBattleMove)
        _rolledLevel = rewards;
    else
        StartRoutine(ShowInTurn(rewards));
}

engine::Routine NewLevels::ShowInTurn(RewardsPtr rewards) {
    const int start = _panels->StartCount();
    // Hold the values back at once. The screen that has collected the reward with this level releases its own
    // held values in the current frame, which would show the level's rewards as well.
    HeldValues held(rewards->UpdateNumber(), {PlayerValue::Energy, PlayerValue::Gems});
    // Wait until the top bar has received the player's new values.
    co_await engine::NextFrame();
    held.Add(HeldValues(rewards->UpdateNumber(), {PlayerValue::Gems}, ValueOf(rewards->gems)));
    const auto level =
        std::make_shared<const LevelUpPanelConfig>(LevelUpPanelConfig{.rewards = rewards, .held = held});
    _waitingLevels.push_back(level);
    // Also wait for panels. The experience may come from a chest whose opening is yet to be shown, or from
    // the last popup at home while the next one is already open.
    while (_panels->IsLoadingPanel() ||
           PanelsManager::GetShowedPanel<GamePanel>(PanelType::ChestOpeningPanel) || IsDelayedByPanel())
        co_await engine::NextFrame();
    if (std::erase(_waitingLevels, level) > 0 && start == _panels->StartCount()) Show(*level);
}

void NewLevels::Show(LevelUpPanelConfig level) const {
    if (std::ranges::count(_panels->BackStack(), PanelType::LevelUp) > 0)
        game::model::RaiseEvent<FurtherLevelEventData>(std::move(level));
    else
        PanelsManager::ShowWhenReady(PanelType::LevelUp, framework::MakeConfig(std::move(level)));
}

bool NewLevels::IsDelayedByPanel() const {
    return std::ranges::any_of(_panels->BackStack(), [this](PanelType type) {
        const auto* const panel = dynamic_cast<const GamePanel*>(_panels->FindCurrentPanel(type));
        return panel && type != PanelType::LevelUp && panel->DelaysNewLevel();
    });
}

}  // namespace client
