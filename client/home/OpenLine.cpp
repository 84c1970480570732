#include "client/home/OpenLine.h"

#include "client/core/BattleLookup.h"
#include "client/core/GameServices.h"
#include "client/core/GuildBattle.h"
#include "client/core/PeopleLookup.h"
#include "game/actions/Gameplay.h"

namespace client {
namespace {

constexpr float SECONDS_AFTER_REFUSAL = 30;

}  // namespace

void OpenLine::Describe(engine::Descriptor<OpenLine>& d) {
    d.RequiredFields<&OpenLine::_title, &OpenLine::_total, &OpenLine::_score1, &OpenLine::_score2,
                     &OpenLine::_share, &OpenLine::_timer, &OpenLine::_waiting>();
}

void OpenLine::Setup(const game::model::Battle& battle) {
    const auto* const rules = battle.GetActions<game::model::BattleActions>();
    const std::int32_t line = rules ? FindOpenLine(*rules, GameServices::GetCurrentTimestamp()) : -1;
    if (line < 0) {
        _title->Setup("T_HOME_NEXT_BATTLE", "");
        _title->SetText();
        return _timer->StopAndHideTimer();
    }
    const std::int64_t guild = MyGuildId();
    const game::model::TeamScores result = rules->GetResult(guild);
    _title->Setup("T_HOME_LINE", "");
    _title->SetText(line + 1, rules->GetLinesCount());
    _total->SetText(result.team1, result.team2);
    RequestLine(battle, line);
    // If a line has no fighters, the server may leave it out. So the line also counts as loaded if any update
    // about what happens in the battle has arrived since the request.
    const bool isLoaded = rules->GetAllLines().Find(line) || battle.activityUpdates != _updatesBefore;
    if (_isAnswered && isLoaded) {
        StopRoutine(_forgetRoutine);
        ShowScores(rules->GetLineScore(guild, line));
    }
    _timer->SetTimer(GameServices::GetCurrentTimestamp, rules->GetLineTimestamps(line).end, {});
}

void OpenLine::OnDisable() {
    // Allow a new request as soon as the player returns.
    if (_forgetRoutine) Forget();
}

void OpenLine::RequestLine(const game::model::Battle& battle, std::int32_t line) {
    auto* const game = GameServices::Gameplay();
    if (!game || _lastLine == std::pair(battle.id, line)) return;
    Forget();
    _lastLine = {battle.id, line};
    _updatesBefore = battle.activityUpdates;
    _score1->SetText("");
    _score2->SetText("");
    _share->Owner().SetActive(false);
    const auto finish = [this, id = battle.id](bool success) {
        _isAnswered = success;
        // Wait before asking again. Otherwise, after a refusal, each update of the battle would cause another
        // request.
        if (auto* const runner = GameServices::CoroutineRunner())
            _forgetRoutine =
                runner->ScheduleWithSeconds(framework::Bind<&OpenLine::Forget>(this), SECONDS_AFTER_REFUSAL);
        if (const auto known = FindBattle(id)) Setup(*known);
    };
    game->battleActions.GetLineState(
        battle.id, line, game->Await(_waiting->Until(finish), framework::Bind<&OpenLine::Forget>(this)));
}

void OpenLine::Forget() {
    StopRoutine(_forgetRoutine);
    _waiting->Stop();
    _lastLine = {};
    _isAnswered = false;
}

void OpenLine::ShowScores(const game::model::TeamScores& scores) const {
    _score1->SetText(std::to_string(scores.team1));
    _score2->SetText(std::to_string(scores.team2));
    const bool isChange = _share->Owner().IsActiveSelf();
    _share->Owner().SetActive(true);
    _share->SetupValue(scores.OwnShare(), isChange);
}

}  // namespace client
