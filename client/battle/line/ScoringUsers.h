#pragma once

#include <vector>

#include "client/heroes/UserAvatar.h"
#include "framework/ui/Slots.h"
#include "framework/ui/TextSetter.h"
#include "game/model/BattleData.h"

namespace client {

/// Shows a player who has just scored, and how many points.
class ScoringUser final : public engine::Component {
public:
    static void Describe(engine::Descriptor<ScoringUser>& d);

    /// With the user id 0 the slot is empty, but keeps its space.
    void Setup(std::int64_t userId, std::int64_t score);

private:
    engine::Ref<engine::Node> _pop;
    engine::Ref<UserAvatar> _avatar;
    engine::Ref<framework::TextSetter> _score;
};

/// Shows for a moment who has scored on each side. The others keep their positions when somebody appears or
/// disappears.
class ScoringUsers final : public engine::Component {
public:
    using Fighters = std::vector<game::model::BattleData::Fighter>;

    static void Describe(engine::Descriptor<ScoringUsers>& d);

    /// Shows those fighters whose score has just grown.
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
        /// The scores in the slots, in the same order. A score with the id 0 marks a free slot.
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
