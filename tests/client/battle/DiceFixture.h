/*
 * Lets a test decide what the server rolls and watch what the client makes of it. NextRolls fills
 * the server's queue of dice, so it has to run before Roll presses the button. AwaitRolls then
 * tells that the server has the request, while ShowsResult tells that the player can see the
 * outcome, which comes later.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "tests/client/account/AccountFixture.h"

namespace client {

// These are the numbers the server puts into "slots": [6, 6, 6] lands as three shields.
inline constexpr int ATTACK = 1;
inline constexpr int CRIT = 2;
inline constexpr int ENERGY = 3;
inline constexpr int XP = 4;
inline constexpr int SHIELD = 6;
inline constexpr int GIFT = 7;

/// Rolls the dice on the open line of a battle.
class DiceFixture : public AccountFixture {
protected:
    DiceFixture() { EnterBattle(); }

    static const game::model::Player& Player() { return *GameServices::Data(&game::model::Root::player); }

    // Appends to the queue, so several calls add up.
    void NextRolls(std::initializer_list<std::array<int, 3>> rolls) {
        server.With([&](server::World& world) {
            for (const auto& roll : rolls) world.luck.dice.push_back(roll);
        });
    }
    /// Leaves the player one experience point short of the next level.
    void ApproachNextLevel() {
        server.With([](server::World& world) {
            server::Player& player = *world.FindPlayer(WREN);
            // Reads the threshold afresh, so this works again after each level: with a threshold
            // of 500 the player gets 499.
            const std::int64_t next = server::Number(server::At(player.own, {"player", "xp1"}));
            world.Change(player,
                         server::Json::Object({{"player", server::Json::Object({{"xp", next - 1}})}}));
        });
    }
    void Roll() {
        driver->Press("Dice/Roll");
        driver->Release();
    }
    std::size_t Rolls() { return Sent("logged/battle/move"); }
    void AwaitRolls(std::size_t count, Where where = Where::current()) {
        Until([this, count] { return Rolls() >= count; }, where);
    }
    bool Shows(const char* die, const char* sprite) {
        const auto* const image =
            driver->Find(std::string("Dice/") + die + "/Body/Face").Get<engine::Image>();
        return image->GetSprite() == driver->Get<engine::Resources>().Load<engine::Sprite>(sprite);
    }
    bool ShowsResult() { return driver->Sees("Result/Plate"); }

    /// Checks that the top bar shows the player's real energy, shields and level, and that another roll
    /// works.
    void ExpectAllIsWell(const std::string& when) {
        SCOPED_TRACE(when);
        WaitSlowly(5);
        // The slash ends the number, so 9 doesn't match "95/100".
        EXPECT_TRUE(
            driver->Text("TopBar/Bar/Energy").starts_with(std::to_string(ValueOf(Player().energy)) + "/"))
            << driver->Text("TopBar/Bar/Energy") << ", not " << ValueOf(Player().energy);
        EXPECT_EQ(driver->Text("TopBar/Bar/Shields"), std::to_string(ValueOf(Player().shields)));
        EXPECT_EQ(driver->Text("TopBar/Bar/Avatar/Level"), std::to_string(ValueOf(Player().level)));
        // Ends the caller's override, which would otherwise hit the next roll.
        server.RespondNormally();
        // Earlier rolls count too, hence the comparison with a fresh number.
        const std::size_t rolls = Rolls();
        NextRolls({{ATTACK, XP, SHIELD}});
        Roll();
        AwaitRolls(rolls + 1);
        Until([this] { return ShowsResult(); });
        WaitSlowly(1);
    }
};

}  // namespace client
