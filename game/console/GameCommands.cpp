/*
 * Builds the developer commands under the prefix "game." from a table that pairs each name with a
 * function. The functions look up their service when they run, not when the table is built, so the
 * commands can be created before the game exists. While a service is absent, commands that change
 * something do nothing, and those that print return a replacement text or none.
 */
#include "game/console/GameCommands.h"

#include "framework/console/CommandTable.h"
#include "framework/core/FindService.h"
#include "framework/core/SecretMask.h"
#include "game/actions/Game.h"
#include "game/model/Skins.h"

namespace game {
namespace {

using framework::FindService;
using framework::SafeFormat;
using framework::Text;

Game* FindGame() {
    const auto* const gameplay = FindService<Gameplay>();
    return gameplay ? &gameplay->GetGame() : nullptr;
}

Text PrintDataRoot() {
    Game* const game = FindGame();
    return game ? Text(game->DataWarehouse().DumpData()) : std::nullopt;
}

Text PrintToken() {
    auto* const localData = FindService<LocalDataManager>();
    // Only a masked form reaches the console. An absent token is masked like an empty text, while
    // absent local data gives no text.
    return localData ? Text(framework::MaskBeginning(localData->token.Get().value_or(""))) : std::nullopt;
}

void ClearPlayer() {
    if (auto* const localData = FindService<LocalDataManager>()) localData->ClearPlayer();
}

void ClearAll() {
    if (auto* const localData = FindService<LocalDataManager>()) localData->ClearAll();
}

void Reconnect() {
    if (Game* const game = FindGame()) game->NetworkClient().RecreateClient("console command");
}

std::string PrintInventory() {
    Game* const game = FindGame();
    const auto inventory = game ? game->DataWarehouse().Data().skinsInventory : nullptr;
    // Covers both an absent game and data without an inventory. An inventory without skins gives
    // an empty text instead.
    if (!inventory) return "null";
    std::string lines;
    for (const auto& [key, skin] : inventory->Value())
        lines += (lines.empty() ? "" : "\n") + SafeFormat("{0} : {1}", skin->id, skin->amount);
    return lines;
}

std::string SetDelay(std::int32_t milliseconds) {
    Game* const game = FindGame();
    if (game) game->NetworkClient().SetDelayMilliseconds(milliseconds);
    // The delay is read back from the client, so the output shows the value in effect rather than
    // the argument.
    return SafeFormat("current delay: {0} [ms]",
                      game ? std::optional(game->NetworkClient().DelayMilliseconds()) : std::nullopt);
}

}  // namespace

std::vector<framework::CommandPtr> GameCommands() {
    return framework::CommandTable("game.", {{"data_root.print", PrintDataRoot},
                                             {"local_data.token", PrintToken},
                                             {"local_data.clear-player", ClearPlayer},
                                             {"local_data.clear-all", ClearAll},
                                             {"reconnect", Reconnect},
                                             {"inventory", PrintInventory},
                                             {"ws.delay", SetDelay, {"milliseconds"}}});
}

}  // namespace game
