/*
 * Sends malformed or unexpected frames to a logged-in game and checks that it keeps working. One
 * table drives the test: a row holds a frame, the requests that should follow it and a text to
 * wait for in the log. The rows share one session, so each starts from the state that the one
 * before it left, and ends with an ordinary request that must still get through.
 */
#include "tests/game/actions/GameFixture.h"

namespace game {
namespace {

using framework::Lines;
using framework::ValueOf;

const Lines NEW_LOGIN = {"unlogged/nop", "logged/offer/getoffers", "logged/player/init",
                         "logged/battle/getbattlesinfo", "logged/player/invitationgetlist"};

class HostileServerTests : public GameFixture {};

TEST_F(HostileServerTests, GameSurvivesBadFrames) {
    LogIn(WREN);
    // Rows with NEW_LOGIN expect the game to connect and log in again, while rows with an empty
    // list expect the session to go on without any request.
    const struct {
        std::string name;
        std::string frame;
        bool isText;
        Lines requests;
        std::string log;
    } CASES[] = {
        {"packed bomb", std::string(40 << 20, 'a'), false, NEW_LOGIN, "limit"},
        {"broken text", "\xC3\x28", true, NEW_LOGIN, "connection lost"},
        {"broken bytes", "{\"player\": \"\xC3\x28\"}", false, {}, "not valid UTF-8"},
        {"wrong node", R"({"player": [1, "x"], "gifts": 7})", true, {}, "error parsing json"},
        // The id is read as 0 until the next response contains the real one.
        {"wrong value", R"({"player": {"id": {"a": 1}}})", true, {}, "types:"},
        {"unknown key", R"({"unheard_of": {"a": [{}]}, "req_id": 0})", true, {}, "message with no req_id"},
        {"strange answer", R"({"req_id": 2147483647, "error": null})", true, {}, ""},
    };
    for (const auto& [name, frame, isText, requests, log] : CASES) {
        time.Advance(2);
        TakeLines();
        Lines lines;
        const auto isLogged = [&] {
            for (std::string& line : TakeLines()) lines.push_back(std::move(line));
            return std::ranges::any_of(lines, [&](const auto& line) { return line.find(log) != line.npos; });
        };
        server.SendRaw(frame, isText);
        EXPECT_TRUE(Until(isLogged)) << name;
        // With no expected requests this holds at once, and it is Settle, with its run of quiet
        // frames, that gives unwanted ones time to arrive.
        EXPECT_TRUE(Until([&] { return server.Tasks().size() >= requests.size(); }));
        Settle();
        EXPECT_EQ(TakeTasks(), requests) << name;

        Play().serverActions.VoidMessage();
        Settle();
        EXPECT_EQ(TakeTasks(), Lines{"logged/player/void"}) << name;
        EXPECT_EQ(ValueOf(Data().player->id), WREN) << name;
    }
}

}  // namespace
}  // namespace game
