#pragma once

#include <unordered_set>

#include "client/banners/GuildBanner.h"
#include "client/heroes/HeroAvatar.h"
#include "client/heroes/UserAvatar.h"
#include "framework/ui/ProgressBar.h"
#include "framework/ui/TextSetter.h"
#include "game/model/BattleActions.h"

namespace client {

/// Shows the best fighters of a battle: the champion, who has scored the most, and the tank, who has crushed
/// the most shields. Until the battle ends, it shows what the player has to reach instead.
class BattleChampionAndTankInfo final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleChampionAndTankInfo>& d);

    /// Shows the battle, and refreshes itself when the battle ends.
    void Setup(std::shared_ptr<const game::model::Battle> battle);

private:
    using BestPlayer = game::model::BattleActions::BestPlayer;

    struct Best {
        static void Describe(engine::Descriptor<Best>& d);
        /// For battles that haven't ended: shows the score that the player needs to be the best.
        void ShowGoal(const BestPlayer& best, std::int64_t myId, std::int64_t own) const;
        void ShowWinner(const BestPlayer& best, const game::model::Battle& battle) const;
        void ShowScores(std::int64_t goal, std::int64_t own) const;

        /// 0 until the battle ends, then 1 if the winner belongs to the player's guild, otherwise 2.
        engine::Ref<framework::MultiSwitch> scoreSwitch;
        engine::Ref<framework::TextSetter> score;
        engine::Ref<framework::TextSetter> myScore;
        engine::Ref<framework::ProgressBarBase> progressBar;
        engine::Ref<HeroAvatar> heroAvatar;
        engine::Ref<UserAvatar> userAvatar;
        engine::Ref<GuildBanner> guildBanner;
        engine::Ref<engine::Label> name;
    };

    void OnDisable() override { _requestedProfiles.clear(); }

    bool HasEnded() const;
    void Refresh();
    /// Requests the profile of a player whose guild isn't known, once for each player until the panel closes.
    void RequestMissingProfile(std::int64_t playerId);
    void ShowResult() const;
    void WaitForEnd();

    engine::Ref<framework::MultiSwitch> _endedSwitch;
    /// 0 until the battle ends, then 1 for a victory, otherwise 2.
    engine::Ref<framework::MultiSwitch> _resultSwitch;
    engine::Ref<framework::MultiSwitch> _tankSwitch;
    Best _champion;
    Best _tank;

    std::shared_ptr<const game::model::Battle> _battle;
    engine::RoutineHandle _endCoroutine;
    std::unordered_set<std::int64_t> _requestedProfiles;
};

}  // namespace client
