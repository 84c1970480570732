#include "game/rules/BattleDataHandler.h"

#include "framework/core/Format.h"
#include "game/model/BattleLog.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace game {
namespace {

using model::Battle;
using model::BattleData;
using FighterList = model::BattleActionsBase::FighterList;

struct BattleChange {
    const Battle* before = nullptr;
    /// The battle in the update. `CopyMissing` adds some of the current data to it.
    const Battle* after = nullptr;
};

/// Copies the current value if the update doesn't contain one.
template <class T>
void CopyMissing(const framework::Leaf<T>& before, framework::Leaf<T>& after) {
    if (after || !before) return;
    after = std::make_shared<framework::Primitive<T>>();
    after->Update(before->Value());
}

/// Copies what the comparison needs: the type, which selects the battle's rules, and the fighters' names,
/// teams and line ownership.
void CopyMissing(const Battle& before, Battle& after) {
    if (!ValueOf(after.type)) after.SetType(ValueOf(before.type));
    for (const auto& [index, line] : after.Actions().GetAllLines()) {
        for (const auto& [id, fighter] : line->Value()) {
            const auto known = before.Actions().GetFighterAtLine(id, index);
            if (!known) continue;
            CopyMissing(known->nameData, fighter->nameData);
            CopyMissing(known->team, fighter->team);
            CopyMissing(known->lineOwner, fighter->lineOwner);
        }
    }
}

/// Returns null pointers if the battle is new, or if the update contains none of its lines.
BattleChange FindChange(const model::Root& update, const model::Root& current, std::int64_t battleId) {
    if (!update.battleLog || !current.battleLog) return {};
    const std::shared_ptr<Battle> after = update.battleLog->GetBattle(battleId);
    const std::shared_ptr<Battle> before = current.battleLog->GetBattle(battleId);
    if (!after || !before || after->Actions().GetAllLines().IsEmpty()) return {};
    CopyMissing(*before, *after);
    return {before.get(), after.get()};
}

struct SideChange {
    std::vector<BattleData::Fighter> fighters;
    std::vector<BattleData::Fighter> fullTeam;
    std::int64_t score = 0;
};

SideChange CompareSide(const BattleChange& battle, std::int32_t lineIndex, const FighterList& before,
                       const FighterList& after) {
    SideChange change;
    framework::OrderedMap<std::int64_t, BattleData::Fighter> team;
    for (const auto& log : before)
        team.Set(ValueOf(log->id), BattleData::Fighter::CreateFrom(battle.after->id, lineIndex, *log));
    for (const auto& log : after) {
        auto fighter = BattleData::Fighter::CreateFrom(battle.after->id, lineIndex, *log);
        const auto known = battle.before->Actions().GetFighterAtLine(fighter.id, lineIndex);
        fighter.previousScore = known ? ValueOf(known->score) : 0;
        // An update may lack the score, or may be a delayed one with fewer points.
        fighter.currentScore = std::max(fighter.currentScore, fighter.previousScore);
        change.score += fighter.ScoreDiff();
        team.Set(fighter.id, fighter);
        change.fighters.push_back(std::move(fighter));
    }
    change.fullTeam.reserve(team.Count());
    for (auto& [id, fighter] : team) change.fullTeam.push_back(std::move(fighter));
    BattleData::Fighter::SortByRank(change.fullTeam);
    return change;
}

BattleData::Line CompareLine(const BattleChange& battle, std::int32_t lineIndex,
                             std::optional<std::int64_t> myGuildId) {
    const model::BattleActionsBase& rules = battle.before->Actions();
    const model::TeamScores score = rules.GetLineScore(myGuildId, lineIndex);
    const auto before = rules.GetTeams(myGuildId, lineIndex);
    // The update may lack the guilds' ids. Its own rules then can't know whether to swap the teams.
    auto after = battle.after->Actions().GetRankedFighters({}, lineIndex);
    if (rules.IsSecondGuild(myGuildId)) std::swap(after.team1, after.team2);

    SideChange side1 = CompareSide(battle, lineIndex, before.team1, after.team1);
    SideChange side2 = CompareSide(battle, lineIndex, before.team2, after.team2);
    return {.lineIndex = lineIndex,
            .prevScoreTeam1 = score.team1,
            .prevScoreTeam2 = score.team2,
            .currentScoreTeam1 = score.team1 + side1.score,
            .currentScoreTeam2 = score.team2 + side2.score,
            .fightersTeam1 = std::move(side1.fighters),
            .fightersTeam2 = std::move(side2.fighters),
            .fullTeam1 = std::move(side1.fullTeam),
            .fullTeam2 = std::move(side2.fullTeam)};
}

template <class T>
std::optional<T> OptionalOf(const framework::Leaf<T>& leaf) {
    return leaf ? std::optional(leaf->Value()) : std::nullopt;
}

void AddLines(BattleData& data, const BattleChange& battle, std::optional<std::int64_t> myGuildId) {
    const auto& lines = battle.after->lines->Value();
    data.battleId = battle.after->id;
    if (const auto& crit = battle.after->critAttack) {
        data.critAttackerId = crit->attackerId;
        data.critOpponentId = crit->opponentId;
    }
    for (const auto& [index, line] : lines) data.lines.push_back(CompareLine(battle, index, myGuildId));
}

void AddMove(BattleData& data, const model::Player& before, const model::Player& after) {
    data.playerId = OptionalOf(after.id);
    data.playerCurrentXp = ValueOf(after.xp);
    data.playerPreviousXp = ValueOf(before.xp);
    data.playerCurrentEnergy = ValueOf(after.energy);
    data.playerPreviousEnergy = ValueOf(before.energy);
}

bool HasFighter(const BattleData& data, std::int64_t id) {
    return std::ranges::any_of(data.lines, [&](const BattleData::Line& line) {
        const auto isIn = [&](const std::vector<BattleData::Fighter>& fighters) {
            return std::ranges::find(fighters, id, &BattleData::Fighter::id) != fighters.end();
        };
        return isIn(line.fightersTeam1) || isIn(line.fightersTeam2);
    });
}

}  // namespace

BattleDataHandler::BattleDataHandler(framework::ILogger* logger, framework::EventsHub* eventsHub)
    : _logger(logger ? logger->GetWrapper("BATTLE_DATA") : nullptr), _eventsHub(eventsHub) {}

void BattleDataHandler::ListenToBattle(std::int64_t battleId, std::int32_t lineIndex) {
    _battleId = battleId;
    _lineIndex = lineIndex;
    if (_logger)
        _logger->Info(framework::SafeFormat("listening to battle id: {0} line: {1}", battleId, lineIndex));
}

void BattleDataHandler::ListenToBattleAllLines(std::int64_t battleId) {
    _battleId = battleId;
    _lineIndex.reset();
    if (_logger) _logger->Info(framework::SafeFormat("listening to battle id: {0} line: all", battleId));
}

void BattleDataHandler::OnDataUpdate(model::Root& update, model::Root& current) {
    if (_battleId == 0) return;
    const BattleChange battle = FindChange(update, current, _battleId);
    if (battle.after && !HasFollowedLine(*battle.after)) return;
    const model::Player* const player = current.player.get();
    const bool hasMove = update.battleMove && update.player && player;
    if (!battle.after && !hasMove) return;

    const auto data = std::make_shared<BattleData>(current.UpdateNumber() + 1, _battleMoveRequestId);
    if (battle.after) AddLines(*data, battle, player ? OptionalOf(player->guildId) : std::nullopt);
    if (hasMove) AddMove(*data, *player, *update.player);
    if (player && player->id) {
        const std::int64_t myId = player->id->Value();
        if (HasFighter(*data, myId)) data->playerId = myId;
        data->isMyPlayerData = data->playerId == myId;
    }
    Rise(data);
}

/// Whether the update contains the followed line, perhaps among others: some servers send all lines whenever
/// one of them changes.
bool BattleDataHandler::HasFollowedLine(const Battle& battle) const {
    return !_lineIndex || battle.Actions().GetAllLines().Find(*_lineIndex);
}

void BattleDataHandler::Rise(std::shared_ptr<const BattleData> data) {
    if (_logger) _logger->Info(data->ToString());
    const bool isFollowedLine = data->battleId && _lineIndex;
    const bool isMine = data->isMyPlayerData;
    if (_eventsHub) {
        // Without a new roll, the dice usually have nothing to show first, so screens needn't wait for them.
        // There is one exception: if the player gets other points during a roll, such as those from a gift,
        // the roll's own result also has `forceUpdate` set.
        const bool forceUpdate = isFollowedLine && _battleMoveRequestId == _prevBattleMoveRequestId;
        _eventsHub->Rise(std::make_shared<model::BattleActionEventData>(std::move(data), forceUpdate));
    }
    if (isFollowedLine && isMine) _prevBattleMoveRequestId = _battleMoveRequestId;
}

}  // namespace game
