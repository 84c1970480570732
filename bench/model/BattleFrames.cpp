/*
 * Measures the model's part in a battle: parsing the server's reply to an attack, merging it into
 * a large live tree, and reading what a battle screen asks for in a frame. LargeWorld enlarges the
 * sample data that fills the live tree once, while RollReply gets the reply from a server world of
 * its own. Run repeats the three steps on the same tree and prints their medians.
 */
#include <cstdio>

#include "bench/Timing.h"
#include "game/model/BattleActions.h"
#include "game/model/BattleLog.h"
#include "game/model/Chat.h"
#include "game/model/GuildMembers.h"
#include "game/model/Guilds.h"
#include "game/model/Root.h"
#include "server/SampleWorld.h"
#include "server/World.h"

namespace game::model {
namespace {

using server::Json;

constexpr std::int64_t NOW = 1'800'000'000;
constexpr std::int64_t GUILD = 11;
constexpr std::int64_t PLAYER = 1001;
constexpr std::int64_t BATTLE = 9001;
constexpr int LINE = 2;
constexpr int MEMBERS = 500, BATTLES = 20, CHAT_LINES = 2000;

/// Adds copies of the object's members under new keys, until there are `count` members.
void Grow(Json& object, int count, const std::string& keyPrefix, std::int64_t firstKey) {
    // The members are copied first, because the loop adds to the object it takes them from. There
    // must be at least one if any are to be added, as the index is taken modulo their number. With
    // three members, i starts at 3, so key firstKey + 3 gets the value of member 0. The values are
    // plain copies; the keys alone are new.
    const std::vector<Json::Member> models = object.Members();
    for (int i = static_cast<int>(models.size()); i < count; ++i)
        object.Set(keyPrefix + std::to_string(firstKey + i),
                   models[static_cast<std::size_t>(i) % models.size()].value);
}

Json LargeWorld() {
    Json world = server::SampleWorld(NOW);
    // The "11" in the path is GUILD as text, so the two have to change together.
    Grow(server::MutableAt(world, {"guilds", "11", "members"}), MEMBERS, "", 50'000);
    Grow(server::MutableAt(world, {"battle_log"}), BATTLES, "", 60'000);
    // The keys start at about 1.8 * 10^18, which still fits into 64 signed bits.
    Grow(server::MutableAt(world, {"chat"}), CHAT_LINES, "_", (NOW - 100'000) * 1'000'000'000);
    return world;
}

/// The server's response when the player attacks.
std::string RollReply() {
    // The fixed seed and time make the reply the same in each run.
    server::World world({.seed = 7, .now = NOW, .guest = PLAYER});
    const std::string token = world.CreatePlayer().token;
    const Json reply = world.Answer(Json::Object({{"task", "logged/battle/move"},
                                                  {"req_id", 1},
                                                  {"token", token},
                                                  {"battle_id", BATTLE},
                                                  {"line", LINE},
                                                  {"multiplier", 1},
                                                  {"dev_force_move", "Attack"}}));
    // An error is also valid JSON and would be parsed without complaint, so anything but a move
    // ends the program.
    if (reply.Find("error") || !reply.Find("move")) std::abort();
    return reply.Write();
}

/// Reads what an open battle screen needs for a frame: the scores and places on all lines, the fighters on
/// the visible line, the best scores of the battle, and the number of unread messages.
std::int64_t AskForFrame(const Root& data) {
    // The result is used without a check, so the guild needs a battle that is current at NOW.
    const auto battle = data.battleLog->GetBattle(data.battleLog->GetCurrentBattle(GUILD, NOW));
    const auto& rules = *battle->GetActions<BattleActions>();
    // All answers go into one sum, which Run prints. As the sum is used, the compiler can't drop
    // the calls that lead to it.
    std::int64_t sum = rules.GetResult(GUILD).team1;
    for (int line = 0; line < rules.GetLinesCount(); ++line) {
        // A finished line adds 1 and an open one adds 0.
        sum += rules.GetLineTimestamps(line).end + rules.IsLineFinished(line, NOW);
        sum += rules.GetLineScore(GUILD, line).team1 + rules.GetPlace(GUILD, line, PLAYER, 0);
    }
    const auto teams = rules.GetRankedFighters(GUILD, LINE);
    sum += static_cast<std::int64_t>(teams.team1.size() + teams.team2.size());
    sum += rules.GetBestChampionScore().score + rules.GetBestTankScore().score;
    return sum + data.chat->GetUnreadMessagesCount(0, 0, std::nullopt, PLAYER);
}

void Run() {
    constexpr int ROUNDS = 201;
    Root live;
    // Fills the tree once, before the rounds. From the second round on it already holds the
    // reply's values, so the median describes merging into a tree that knows them.
    live.Update(*framework::ReadTree<Root>(LargeWorld().Write()));
    const std::string reply = RollReply();

    std::vector<double> parse, merge, ask;
    std::int64_t sum = 0;
    for (int round = 0; round < ROUNDS; ++round) {
        // Starts as null in each round, so the old tree is freed outside the timed calls.
        std::shared_ptr<Root> update;
        parse.push_back(Milliseconds([&] { update = framework::ReadTree<Root>(reply); }));
        merge.push_back(Milliseconds([&] { live.Update(*update); }));
        ask.push_back(Milliseconds([&] { sum += AskForFrame(live); }));
    }
    std::printf("%d members, %d battles, %d chat lines\n", MEMBERS, BATTLES, CHAT_LINES);
    std::printf("the reply to a roll, %zu bytes: parsed in %.4f ms, merged in %.4f ms\n", reply.size(),
                Median(parse), Median(merge));
    std::printf("reading the data for a frame of a battle screen: %.4f ms (%lld)\n", Median(ask),
                static_cast<long long>(sum));
}

}  // namespace
}  // namespace game::model

int main() {
    game::model::Run();
}
