#include "client/battle/BattlePictures.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/GuildBattle.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "framework/core/Format.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::Root;

/// Sets these JSON fields in the guild's current and future battles. {0} stands for the time one hour from
/// now.
void ChangeBattles(std::string_view change) {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto* const log = GameServices::Data(&Root::battleLog);
    const std::int64_t guild = MyGuildId();
    std::string battles;
    for (const auto& battle : log->GetActiveBattles(guild, now))
        battles += (battles.empty() ? "\"" : ", \"") + std::to_string(battle->id) + "\": {" +
                   framework::SafeFormat(change, now + 3600) + "}";
    SimulateUpdate(R"({"battle_log": {)" + battles + "}}");
}

void PutOffBattle() {
    ChangeBattles(R"("livets": {0}, "finline": 0)");
}

/// Removes the home screen's messages about energy and from the guild master.
void RemoveMessages() {
    const std::int64_t guild = MyGuildId();
    SimulateUpdate(R"({"player": {"en_skir": 0}, "guilds": {")" + std::to_string(guild) +
                   R"(": {"pin_exp": 1}}})");
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::Main},
    {PanelType::Main, "quiet", RemoveMessages},
    {PanelType::Main, "before-battle", PutOffBattle},
    {PanelType::BattlePreview, "before",
     [] {
         // Remember the battle for the pictures in the other languages: it may not be found again then.
         static const std::int64_t battle = GuildBattle::Find().battle->id;
         PanelsManager::Show(PanelType::BattlePreview, BattlePreviewPanelConfig{.battleId = battle});
         // Postpone the battle only after the server has sent it. Otherwise the server's data would overwrite
         // the change.
         WhenReady(PanelType::BattlePreview, PutOffBattle);
     },
     3},
    {PanelType::Main, "reward", [] { ShowReport([](const game::model::Gift&) {}); }},
    {PanelType::Main, "season-reward", [] { SimulateUpdate(R"({"player": {"spass": {"pts": 650}}})"); }},
    {PanelType::Main, "peace", [] { ChangeBattles(R"("del": 1)"); }},
};

}  // namespace

std::span<const PanelPicture> HomePictures() {
    return PICTURES;
}

}  // namespace client
