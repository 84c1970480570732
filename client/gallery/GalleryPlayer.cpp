/*
 * Shows the player's name and energy and turns a tap on the roll button into a move in the guild's
 * current battle. Roll looks for an open line and hands it to the gameplay actions; on success,
 * ShowMove reads the move from the game data and lets the dice land on it. Without player data,
 * the dice roll at random.
 */
#include "client/gallery/GalleryPlayer.h"

#include "client/core/GameServices.h"
#include "framework/core/Bind.h"
#include "game/actions/Gameplay.h"
#include "game/model/BattleActions.h"
#include "game/model/BattleLog.h"
#include "game/model/ControlNodes.h"
#include "game/model/Player.h"

namespace client {
namespace {

using framework::ValueOf;

/// Where the die's animator has the pictures of battles. Below are the pips.
constexpr int FIRST_SLOT = 10;

/// The battle that the player's guild fights now, and its open line.
std::optional<game::BattleRoll> FindRoll(const game::model::Root& data) {
    if (!data.player || !data.battleLog) return std::nullopt;
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const std::int64_t guild = ValueOf(data.player->guildId);
    const std::int64_t id = data.battleLog->GetCurrentBattle(guild, now);
    const auto battle = data.battleLog->GetBattle(id);
    const auto* const rules = battle ? battle->GetActions<game::model::BattleActions>() : nullptr;
    // There is nothing to roll for if the battle is missing, has actions of another kind or hasn't
    // started yet.
    if (!rules || now < rules->GetStartTimestamp()) return std::nullopt;
    for (std::int32_t line = 0; line < rules->GetLinesCount(); ++line)
        if (!rules->IsLineFinished(line, now)) return game::BattleRoll{.line = line, .battleId = id};
    return std::nullopt;
}

}  // namespace

void GalleryPlayer::Describe(engine::Descriptor<GalleryPlayer>& d) {
    d.Field("name", &GalleryPlayer::_name).Required();
    d.Field("energy", &GalleryPlayer::_energy).Required();
    d.Field("dice", &GalleryPlayer::_dice).Required();
    d.Methods<&GalleryPlayer::Roll>();
}

void GalleryPlayer::Roll() {
    const game::model::Root* const data = GameServices::Data();
    if (!data || !data->player) return _dice->Roll();
    std::optional<game::BattleRoll> roll = FindRoll(*data);
    // With a player but no open line, the tap does nothing; a random roll here would look like a
    // move.
    if (!roll) return;
    roll->onSuccess = framework::Bind<&GalleryPlayer::ShowMove>(this);
    GameServices::Gameplay()->battleActions.BattleRollDices(*roll);
}

void GalleryPlayer::OnEvent(const game::model::Player& player) {
    _name->SetText(ValueOf(player.name).value_or(""));
    _energy->SetText(framework::SafeFormat(
        "{0}/{1}", ValueOf(player.energy),
        GameServices::Data(&game::model::Root::setup, &game::model::Setup::energyLimit)));
}

void GalleryPlayer::OnEnable() {
    Listen(this);
    // The player may have been loaded before this component began to listen, so the present data
    // is shown at once.
    if (const auto* const player = GameServices::Data(&game::model::Root::player)) OnEvent(*player);
}

void GalleryPlayer::OnDisable() {
    StopListening(this);
}

void GalleryPlayer::ShowMove() {
    const auto& move = GameServices::Data()->battleMove;
    if (!move || !move->slots) return;
    std::vector<int> faces;
    // The offset keeps battle pictures apart from the pips: a slot type with the value 2 becomes
    // face 12.
    for (const game::model::RollSlotType slot : move->slots->Value())
        faces.push_back(FIRST_SLOT + static_cast<int>(slot));
    _dice->RollTo(std::move(faces), ValueOf(move->amount));
}

}  // namespace client
