#pragma once

#include <vector>

#include "client/heroes/UserAvatar.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"
#include "game/model/BattleData.h"

namespace client {

/// A player who has just scored, and how much.
class ScoringUser final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ScoringUser>& d);

    /// Without a player it keeps the place free.
    void Setup(std::int64_t userId, std::int64_t score);

private:
    engine::Ref<engine::Node> _pop;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::TextSetter> _score;
};

/// Shows for a moment who has scored on each side. Nobody moves when others come and go.
class ScoringUsers final : public engine::Component {
public:
    using Fighters = std::vector<game::model::BattleData::Fighter>;

    static void Describe(engine::Descriptor<ScoringUsers>& d);

    /// Those of the fighters who have scored since the last time.
    void AddScores(const Fighters& team1, const Fighters& team2);
    void AddScoreTeam1(std::int64_t userId, std::int64_t score) { AddScore(_team1, userId, score); }
    void AddScoreTeam2(std::int64_t userId, std::int64_t score) { AddScore(_team2, userId, score); }

private:
    struct ScoreData {
        std::int32_t id = 0;
        std::int64_t userId = 0;
        std::int64_t score = 0;
    };
    struct Side {
        static void Describe(engine::Descriptor<Side>& d);

        engine::Ref<framework::Slots> slots;
        /// By their places; those with the id 0 are free.
        std::vector<ScoreData> scores;
    };

    void AddScore(Side& side, std::int64_t userId, std::int64_t score);
    void RemoveScore(std::int32_t id);
    static void Redraw(Side& side);

    Side _team1;
    Side _team2;
    std::int32_t _id = 0;
};

}  // namespace client
