#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Component.h"
#include "framework/core/ICustomService.h"
#include "framework/core/Listens.h"

namespace game::model {
class LevelUpRewards;
}

namespace client {

class HeldValues;
class PanelsManager;
struct LevelUpPanelConfig;
struct RollResultEventData;

/// Decides when the popup for a new level opens. A level that the player has reached by rolling is shown
/// after the roll's result; any other level waits for panels that are still presenting something (see
/// `GamePanel::DelaysNewLevel`). The panels manager adds this component to its own node.
class NewLevels final : public engine::Component,
                        public framework::ICustomService,
                        public framework::Listens<RollResultEventData> {
public:
    /// Shows the new level that the player has reached with the latest roll.
    static void ShowRolledLevel(HeldValues held, std::function<void()> onClose = {});
    /// Call this when the dice are about to show their result. It makes the latest waiting level part of the
    /// roll, and returns the values that are held back for it in the top bar. Empty if no level is waiting.
    static std::optional<HeldValues> TakeWaitingLevel();

    void OnEvent(const RollResultEventData& roll) override;

private:
    using RewardsPtr = std::shared_ptr<const game::model::LevelUpRewards>;

    void Awake() override;
    /// Runs after each update, so that no level is missed if several arrive in one frame.
    void OnDataUpdated();

    engine::Routine ShowInTurn(RewardsPtr rewards);
    void Show(LevelUpPanelConfig level) const;
    /// Whether an open panel is still presenting something, or something else follows when it closes, such as
    /// the next popup at home.
    bool IsDelayedByPanel() const;

    engine::Ref<PanelsManager> _panels;
    RewardsPtr _rolledLevel;
    /// New levels that haven't been shown yet, except those that arrived together with a roll.
    std::vector<std::shared_ptr<const LevelUpPanelConfig>> _waitingLevels;
};

}  // namespace client
