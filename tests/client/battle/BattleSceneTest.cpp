/*
 * Shows battle scenes on a canvas of their own and checks how the figures react to events. Open
 * starts the game and places a scene in front of it, Raise sends an event and advances one frame,
 * and helpers such as Shown, Seen and AwaitLooks read or await the result. Teams are plain lists
 * of fighters: their order decides the places, and a current score above the previous one makes a
 * fighter attack. Score events move the camera and both teams. Many checks depend on exact moments
 * within a movement, so the waiting times belong to the expectations.
 */
#include "client/battle/scene/BattleLocation.h"

#include "client/battle/scene/BattleHeroFollower.h"
#include "client/battle/scene/BossEventLocation.h"
#include "client/core/GameServices.h"
#include "client/heroes/PredefinedSkin.h"
#include "engine/canvas/Canvas.h"
#include "framework/core/Logger.h"
#include "framework/core/ServiceLocator.h"
#include "game/model/BattleLog.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

using Fighter = game::model::BattleData::Fighter;
using Team = BattleHeroesEventData::Team;

// With the default, both scores are 100 and the fighter stands still. A `scored` of 20 gives 120
// against 100, which counts as having just scored.
Fighter Owner(std::int64_t id, std::int64_t scored = 0) {
    return {.id = id, .currentScore = 100 + scored, .previousScore = 100, .lineOwner = true};
}
Fighter Helper(std::int64_t id, std::int64_t scored = 0) {
    Fighter fighter = Owner(id, scored);
    fighter.lineOwner = false;
    return fighter;
}

/// Shows a battle scene without its panel. The test raises the events that the panel would raise.
class BattleSceneTest : public GameOnDevice {
protected:
    // The game isn't started here but in Open, so that a test can first set the screen or the
    // product name, write a template or make requests fail.
    BattleSceneTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    /// Opens a scene in front of the game.
    template <class TScene>
    TScene& Open(const std::string& scene) {
        Start();
        // Data() is tested first, because there may be no data yet while the game starts.
        Until([this] { return GameServices::Data() && driver->Sees("PlayerName"); });
        // Request the fighters, as the panel around a scene normally does.
        constexpr std::int64_t BATTLE = 9001;
        GameServices::Gameplay()->battleActions.GetBattle(BATTLE, false);
        UntilAnswered();
        engine::Node& canvas = driver->GetScene().Create("Stage");
        // The high sorting order puts the stage above the canvases of the game itself, so that
        // pictures show the scene.
        canvas.Add<engine::Canvas>().SetSortingOrder(1000);
        const auto original = driver->Get<engine::Resources>().Load<engine::Template>(scene);
        return *engine::Instantiate(original->Root(), &canvas).Get<TScene>();
    }

    template <class TEvent, class... Args>
    void Raise(Args&&... args) {
        framework::Services::Events()->Rise(std::make_shared<TEvent>(std::forward<Args>(args)...));
        driver->Step();
    }
    void Raise(const Team& first, const Team& second, bool isInitial = false, int winner = 0) {
        Raise<BattleHeroesEventData>(1, first, second, isInitial, winner);
    }
    // Waits for pictures that are still loading. Inactive figures are skipped, because they could
    // keep the test waiting for a look that isn't shown. The extra frames let the loaded figures
    // finish appearing. Never call this when requests are held back, since the wait couldn't end.
    void AwaitLooks() {
        Until([this] {
            const auto heroes = driver->GetScene().FindAll<HeroRenderer>();
            return std::ranges::none_of(heroes, [](const HeroRenderer* hero) {
                return hero->Owner().IsActive() && hero->Instance().Owner().IsActive() && hero->IsLoading();
            });
        });
        driver->Step(20);
    }

    BattleHero& Figure(const std::string& name) { return driver->Find<BattleHero>(name); }
    /// Returns the fighters at a side's places, with 0 for an empty place.
    std::vector<std::int64_t> Shown(const std::string& side) {
        // All five entries start at 0, and only a figure standing at a place overwrites its entry.
        // Figures are compared by position because they move between places. A figure that is
        // still walking therefore counts for no place.
        std::vector<std::int64_t> ids(5);
        for (const BattleHero* const hero : driver->GetScene().FindAll<BattleHero>())
            for (std::size_t i = 0; i < ids.size(); ++i) {
                const engine::Node& place = driver->Find("Places/" + side + std::to_string(i + 1));
                if (hero->FighterId() != 0 && IsAt(hero->Owner(), place)) ids[i] = hero->FighterId();
            }
        return ids;
    }
    static bool IsAt(const engine::Node& figure, const engine::Node& place) {
        // The position is relative to the anchors, so equal positions mean the same spot only if
        // the anchors agree too.
        return (figure.AnchoredPosition() - place.AnchoredPosition()).Length() < 0.1f &&
               figure.AnchorMin() == place.AnchorMin();
    }
    /// Returns the fighters who have fully appeared.
    std::set<std::int64_t> Seen() {
        std::set<std::int64_t> ids;
        for (const BattleHero* const hero : driver->GetScene().FindAll<BattleHero>())
            if (!hero->Owner().GetInChildren<HeroRenderer>()->IsAppearing()) ids.insert(hero->FighterId());
        return ids;
    }

    // Inactive figures don't count, because their animator may still be in the state in which it
    // was stopped.
    bool IsAnybodyRunning() {
        return std::ranges::any_of(driver->GetScene().FindAll<HeroRenderer>(), [](const HeroRenderer* hero) {
            return hero->Owner().IsActive() && hero->Animator()->CurrentState() == engine::NameHash("Run");
        });
    }

    void Save(const std::string& name) {
        driver->SavePicture(std::filesystem::path(testing::TempDir()) / ("battle-" + name + ".png"));
    }
    /// Saves a series of pictures, `seconds` apart.
    void Film(const std::string& name, int pictures, float seconds) {
        // Saves first and then advances four frames, so 12 pictures at 0.1 s show the moments from
        // 0 to 1.1 s and move the game on by 1.2 s. Tests also use this as their waiting time.
        for (int i = 0; i < pictures; ++i) {
            Save(name + "-" + std::to_string(i));
            driver->Step(4, seconds / 4);
        }
    }
};

// Five owners fill the five places in this order, so 1006 stands at Left1 and 1008 at Left5. Many
// tests rely on these positions.
const Team LEFT{Owner(1006), Owner(1011), Owner(1016), Owner(1003), Owner(1008), Helper(1001)};
// Here 1104 stands at Right1, 1109 at Right2, 1116 at Right3 and 1111 at Right5.
const Team RIGHT{Owner(1104), Owner(1109), Owner(1116), Owner(1101), Owner(1111)};

// Works on a copy, so LEFT and RIGHT stay unchanged. The previous score stays at 100, so raising
// the same result twice makes the fighter attack twice. Numbers that aren't in the team are
// ignored.
Team Scored(Team team, std::initializer_list<std::int64_t> who) {
    for (Fighter& fighter : team)
        if (std::ranges::find(who, fighter.id) != who.end()) fighter.currentScore += 20;
    return team;
}

/// Returns the fraction of pixels in the left (0) or right (1) half of the screen that clearly differ.
float Difference(const engine::Pixels& a, const engine::Pixels& b, int half) {
    constexpr int STEP = 4;
    int count = 0;
    int different = 0;
    for (int y = 0; y < a.height; y += STEP)
        for (int x = half * a.width / 2; x < (half + 1) * a.width / 2; x += STEP, ++count) {
            const engine::Color32 one = a.At(x, y), other = b.At(x, y);
            different +=
                std::abs(one.r - other.r) + std::abs(one.g - other.g) + std::abs(one.b - other.b) > 40;
        }
    return static_cast<float>(different) / static_cast<float>(count);
}

TEST_F(BattleSceneTest, BattlegroundDependsOnThePointsAndShowsBothTeams) {
    for (const Screen& size : {Screen{720, 1280}, Screen{1080, 2340}}) {
        screen = size;
        auto& scene = Open<BattleLocation>("battle/scene/line");
        const std::string suffix = std::to_string(size.x);
        // The list starts anew for each screen size, because Difference can only compare pictures
        // of equal size.
        std::vector<engine::Pixels> grounds;
        for (const int line : {0, 2, 4}) {
            SCOPED_TRACE("line " + std::to_string(line) + " at " + suffix);
            scene.Setup(line);
            // An even score keeps the teams in the middle, so that each one stays in its own half
            // of the picture.
            Raise<ScoreUpdatedEventData>(10, 10);
            Raise({}, {}, true);
            AwaitLooks();
            const engine::Pixels ground = driver->Picture();
            for (const engine::Pixels& other : grounds)
                EXPECT_GT(Difference(ground, other, 0), 0.2f)
                    << "each number of points has its own battleground";
            grounds.push_back(ground);

            Raise(LEFT, {}, true);
            AwaitLooks();
            const engine::Pixels oneTeam = driver->Picture();
            // The new team has to change its own half by at least 5 percentage points more than
            // the other half. A change of the whole picture, such as a moving background,
            // therefore isn't enough.
            EXPECT_GT(Difference(ground, oneTeam, 0), 0.05f + Difference(ground, oneTeam, 1));
            Raise(LEFT, RIGHT, true);
            AwaitLooks();
            const engine::Pixels both = driver->Picture();
            EXPECT_GT(Difference(oneTeam, both, 1), 0.05f + Difference(oneTeam, both, 0));
            Save("line" + std::to_string(line) + "-" + suffix);
        }
    }
    Raise(Scored(LEFT, {1011}), RIGHT);
    Film("attack", 12, 0.1f);
    Raise<ScoreUpdatedEventData>(40, 20);
    Film("advance", 6, 0.2f);
    Raise(LEFT, RIGHT, false, 1);
    driver->Wait(0.5f);
    Save("won");
}

TEST_F(BattleSceneTest, OwnersHelpersAndThePlayerGetTheirPlaces) {
    // The cases share one scene, so each one also checks that the figures of the case before it
    // are gone.
    Open<BattleLocation>("battle/scene/line").Setup(0);
    struct Case {
        const char* about;
        Team team;
        std::vector<std::int64_t> places;
        std::int64_t own = 0;
    };
    // The first places belong to owners and stay empty without them, while helpers begin at the
    // third. A player who only helps stands at the separate own place and is left out of the row.
    // A player who owns the line stands in the row, and the own place is empty.
    const Case cases[] = {
        {"two owners of the line",
         {Owner(1002), Owner(1003), Helper(1004), Helper(WREN), Helper(1005)},
         {1002, 1003, 1004, 1005, 0},
         WREN},
        {"no owner of the line", {Helper(1004), Helper(WREN), Helper(1005)}, {0, 0, 1004, 1005, 0}, WREN},
        {"the player owns the line", {Owner(WREN), Helper(1002)}, {WREN, 0, 1002, 0, 0}},
        {"more fighters than places", LEFT, {1006, 1011, 1016, 1003, 1008}, WREN},
        {"nobody", {}, {0, 0, 0, 0, 0}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.about);
        Raise(test.team, RIGHT);
        AwaitLooks();
        EXPECT_EQ(Shown("Left"), test.places);
        EXPECT_EQ(Shown("Right"), (std::vector<std::int64_t>{1104, 1109, 1116, 1101, 1111}));
        EXPECT_EQ(Figure("Team1/Own").FighterId(), test.own);
        const auto figures = driver->Find("Battle/Team1").GetAllInChildren<HeroAnimator>();
        const auto empty = std::ranges::count(test.places, 0);
        // The first case has 5 places, 1 of them empty, and the player's own figure: 5 - 1 + 1 =
        // 5. A larger number would mean that a former figure was left behind.
        EXPECT_EQ(std::ssize(figures), std::ssize(test.places) - empty + (test.own != 0));
    }
}

TEST_F(BattleSceneTest, OvertakingFightersStayVisible) {
    constexpr std::int64_t NEW = 1002, FORMER = 1008;
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    // Neighbours change places, and 1002 takes the fifth place from 1008, who is now sixth and has
    // none. The look of 1002 hasn't been loaded yet, so 1008 has to stay until it is ready.
    const Team team{Owner(1011), Owner(1006), Owner(1003), Owner(1016), Owner(NEW), Owner(FORMER)};
    Raise(Scored(team, {1011, NEW}), RIGHT);
    // The expectations inside run in every frame until the newcomer is seen, so even a short gap
    // fails the test.
    Until([&] {
        const std::set<std::int64_t> seen = Seen();
        for (const std::int64_t id : {1006, 1011, 1016, 1003}) EXPECT_TRUE(seen.contains(id)) << id;
        EXPECT_TRUE(seen.contains(FORMER) || seen.contains(NEW)) << "the place is never empty";
        const BattleHero& hero = *GameServices::GetService<IBattleHeroesProvider>()->GetHero(NEW, true);
        // 1002 has also just scored, so an attack is due. As long as the figure is still
        // appearing, it has to rest exactly at its point of return.
        if (!seen.contains(NEW))
            EXPECT_EQ(hero.Owner().Find("Hero")->LocalPosition(),
                      hero.Owner().Find("Return")->LocalPosition())
                << "fighters attack only after they have appeared";
        return seen.contains(NEW);
    });
    driver->Wait(0.5f);
    EXPECT_EQ(Shown("Left"), (std::vector<std::int64_t>{1011, 1006, 1003, 1016, NEW}));
    EXPECT_FALSE(Seen().contains(FORMER));

    // Fighters who leave before they have appeared don't keep their predecessors on the screen.
    Raise(LEFT, RIGHT);
    Raise({}, {});
    driver->Step(2);
    EXPECT_TRUE(driver->Find("Battle/Team1").GetAllInChildren<HeroAnimator>().empty());
}

TEST_F(BattleSceneTest, OvertakenAttackersStrikeAndThenLeave) {
    constexpr std::int64_t NEW = 1002, FORMER = 1008;
    Open<BattleLocation>("battle/scene/line").Setup(0);
    const Team overtaken{Owner(1006), Owner(1011), Owner(1016), Owner(1003), Owner(NEW), Owner(FORMER)};
    // Load the successor's look, so that the figure can appear before the blow lands.
    Raise(overtaken, RIGHT, true);
    AwaitLooks();
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    // The attacker is the one who loses the place 0.1 s later. The next check comes about 0.4 s
    // after the attack began, just before a blow lands.
    Raise(Scored(LEFT, {FORMER}), RIGHT);
    driver->Wait(0.1f);
    Raise(overtaken, RIGHT);
    driver->Wait(0.3f);
    EXPECT_TRUE(Seen().contains(FORMER)) << "the blow hasn't landed yet";
    driver->Wait(2);
    EXPECT_FALSE(Seen().contains(FORMER));
    // Checks both directions: a figure with a fighter has a body, and one without a fighter has
    // none left over.
    for (const BattleHero* const hero : driver->GetScene().FindAll<BattleHero>())
        EXPECT_EQ(hero->Owner().GetAllInChildren<HeroAnimator>().empty(), hero->FighterId() == 0);
}

TEST_F(BattleSceneTest, FightersFromTheReserveStandStill) {
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    // The last fighter loses the place while the team moves, comes back and then gets a better place.
    Raise<ScoreUpdatedEventData>(10, 10);
    Raise<ScoreUpdatedEventData>(40, 10);
    driver->Wait(0.2f);
    Raise({Owner(1006), Owner(1011), Owner(1016), Owner(1003), Owner(1002), Owner(1008)}, RIGHT);
    driver->Wait(3);
    Raise(LEFT, RIGHT);
    AwaitLooks();
    Raise({Owner(1008), Owner(1006), Owner(1011), Owner(1016), Owner(1003)}, RIGHT);
    driver->Wait(2);
    EXPECT_FALSE(IsAnybodyRunning());
}

TEST_F(BattleSceneTest, FightersStandStillEvenIfAnUpdateArrivesAtTheEndOfTheirWalk) {
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    Team team = LEFT;
    // 1016 and 1003 exchange the third and fourth place, so both have to walk.
    std::swap(team[2], team[3]);
    Raise(team, RIGHT);
    EXPECT_TRUE(IsAnybodyRunning());
    // The walk takes 0.35 s, so the fighters have arrived except for a rounding error.
    driver->Step(1, 0.34995f);
    Raise(team, RIGHT);
    driver->Wait(1);
    EXPECT_FALSE(IsAnybodyRunning());
}

TEST_F(BattleSceneTest, FightersWhoWereHitDoNotStayInFront) {
    auto& scene = Open<BattleLocation>("battle/scene/line");
    scene.Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    const auto order = [this] {
        return driver->Find("Team2/Right5").Get<engine::WorldGroup>()->SortingOrder();
    };
    const int usual = order();
    // The schedule event names the target and has to come before the score that starts the attack.
    // Returns as soon as the opponent at Right5 has been brought to the front, so each
    // interruption below happens during the hit.
    const auto hit = [&] {
        Raise<ScheduleHeroAttackEventData>(1006, 1111);
        Raise(Scored(LEFT, {1006}), RIGHT);
        driver->WaitUntil([&] { return order() > usual; });
    };
    hit();
    driver->Wait(1);
    EXPECT_EQ(order(), usual);

    hit();
    // Switching the scene off in the middle of the hit interrupts the normal way back to the usual
    // order, which then has to be restored when the scene is shown again.
    scene.Owner().SetActive(false);
    driver->Wait(1);
    scene.Owner().SetActive(true);
    Raise(LEFT, RIGHT, true);
    driver->Wait(1);
    EXPECT_EQ(order(), usual) << "the player has left the battle";

    hit();
    auto& figure = driver->Find<HeroOffScreenDisabler>("Team2/Right5");
    figure.ForceDisable();
    driver->Step();
    figure.ClearForced();
    driver->Wait(1);
    EXPECT_EQ(order(), usual) << "the fighter was off the screen for a moment";
}

TEST_F(BattleSceneTest, OnlyThePlayersHeroIsHighlighted) {
    Open<BattleLocation>("battle/scene/line").Setup(0);
    driver->Step(2);
    const auto lights = [this] {
        return std::pair(driver->FindAll("Ring").size(), driver->FindAll("Hero/Arrow").size());
    };
    EXPECT_EQ(lights(), std::pair(std::size_t(0), std::size_t(0))) << "before any fighter is shown";
    Save("empty");
    Raise(LEFT, RIGHT, true);
    EXPECT_EQ(lights().first, 1u);
}

TEST_F(BattleSceneTest, FightersCanBecomeMenOrWomen) {
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    const auto isSeen = [this](const char* figure) {
        return driver->Find("Team1/Left1").Find(std::string("Hero/") + figure + "/Figure")->IsActive();
    };
    // The skins differ only in the last number. Going from 0 to 1 and back shows that the figure
    // can change in both directions.
    for (const std::uint64_t gender : {0, 1, 0}) {
        const auto look = std::make_shared<PredefinedPlayerSkin>(
            game::model::IPlayerSkin::RawData{17, 178, 302, 13, 501, 601, gender});
        Raise<game::model::SkinChangedEventData>(LEFT[0].id, look, nullptr);
        Until([&] {
            return isSeen(gender == 0 ? "Male" : "Female") && !isSeen(gender == 0 ? "Female" : "Male");
        });
    }
}

TEST_F(BattleSceneTest, EachLineOfTheSecondVariantHasABattleground) {
    // Has to be set before Open, because that starts the game.
    productName = "The Drovik";
    auto& scene = Open<BattleLocation>("battle/scene/line");
    for (int line = 0; line < 12; ++line) {
        scene.Setup(line);
        driver->Step();
        // Exactly one child means that each Setup removed the former ground as well as adding its
        // own.
        EXPECT_EQ(driver->Find("World/Battle/Ground").ChildCount(), 1) << line;
    }
}

TEST_F(BattleSceneTest, FightersAttackWhenTheyScore) {
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    const auto isHit = [this](const std::string& figure) {
        engine::Animator& animator = *driver->Find<HeroRenderer>(figure + "/Hero").Animator();
        return animator.CurrentState() == engine::NameHash("Hit");
    };
    const auto place = [this](const std::string& figure) {
        return driver->Find(figure + "/Hero").WorldPosition().XY();
    };
    const engine::Vec2 home = place("Left1");

    // Two fighters attack the same opponent. One of them scores again before the blow lands, so that it also
    // hits a second opponent.
    Raise<ScheduleHeroAttackEventData>(1006, 1109);
    Raise<ScheduleHeroAttackEventData>(1016, 1109);
    Raise(Scored(LEFT, {1006, 1016}), RIGHT);
    driver->Wait(0.25f);
    Raise<ScheduleHeroAttackEventData>(1006, 1116);
    Raise(Scored(LEFT, {1006}), RIGHT);
    // The first attack is now about 0.4 s old, and nobody has been hit yet.
    driver->Wait(0.15f);
    EXPECT_FALSE(isHit("Right2") || isHit("Right3"));
    driver->Wait(0.12f);
    // At about 0.52 s both opponents are hit, although the second attack of 1006 is only 0.27 s
    // old. It shares the blow of the first one instead of starting over.
    EXPECT_TRUE(isHit("Right2") && isHit("Right3"));
    EXPECT_FALSE(isHit("Right1"));
    // The attacker has run past the first opponent to reach the second and third.
    EXPECT_GT(place("Left1").x, place("Right1").x);
    driver->Wait(0.7f);
    EXPECT_EQ(place("Left1"), home);
    driver->Wait(0.5f);
    EXPECT_FALSE(isHit("Right2") || isHit("Right3"));

    // The player has seen this attack elsewhere, so it is skipped, but only once.
    Raise<SkipHeroAttackEventData>(1006);
    Raise(Scored(LEFT, {1006}), RIGHT);
    driver->Wait(0.3f);
    EXPECT_EQ(place("Left1"), home);
    Raise(Scored(LEFT, {1006}), RIGHT);
    driver->Wait(0.4f);
    EXPECT_NE(place("Left1"), home);
    driver->Wait(1);

    // Fighters who attack while their team moves return to its new position.
    Raise<ScoreUpdatedEventData>(10, 10);
    Raise(Scored(LEFT, {1006}), RIGHT);
    Raise<ScoreUpdatedEventData>(40, 10);
    driver->Wait(2.2f);
    EXPECT_NEAR(place("Left1").x, home.x + 150, 0.1f);
}

TEST_F(BattleSceneTest, RepeatedAttacksStayInFront) {
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    const auto order = [this] {
        return driver->Find("Team1/Left1").Get<engine::WorldGroup>()->SortingOrder();
    };
    const int usual = order();
    Raise<ScheduleHeroAttackEventData>(1006, 1109);
    Raise(Scored(LEFT, {1006}), RIGHT);
    driver->Wait(0.3f);
    const int striking = order();
    EXPECT_GT(striking, usual);
    // Wait until the fighter is on the way back.
    driver->Wait(0.6f);
    Raise<ScheduleHeroAttackEventData>(1006, 1109);
    Raise(Scored(LEFT, {1006}), RIGHT);
    driver->Wait(0.3f);
    // The same order as in the first attack, so repeated attacks don't add up, and the first one's
    // return doesn't move the fighter back during the second.
    EXPECT_EQ(order(), striking);
    driver->Wait(2);
    EXPECT_EQ(order(), usual);
}

TEST_F(BattleSceneTest, FighterWhoseLookNeverLoadsStillAttacks) {
    // Has to come before Open, so that no look can arrive. For the same reason the test doesn't
    // call AwaitLooks.
    server.FailHttp("/", {.isHeld = true, .times = server::GameServer::ALWAYS});
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    Raise(Scored(LEFT, {1006}), RIGHT);
    const BattleHero& hero = *GameServices::GetService<IBattleHeroesProvider>()->GetHero(1006, true);
    EXPECT_TRUE(hero.IsHidden());
    Until([&] {
        // The figure leaves its point of return only when it attacks, so this detects the attack
        // although nothing can be seen.
        return hero.Owner().Find("Hero")->LocalPosition() != hero.Owner().Find("Return")->LocalPosition();
    });
    EXPECT_TRUE(hero.IsHidden());
}

TEST_F(BattleSceneTest, AttackWithoutATargetLogsNoWarning) {
    struct Faults : framework::WeakTarget {
        void OnLogAdded(const framework::LogData& line) {
            if (line.Priority() != framework::Priority::Info) lines.push_back(line.Message());
        }
        std::vector<std::string> lines;
    } faults;
    Open<BattleLocation>("battle/scene/line").Setup(0);
    auto& log = framework::Services::Core()->Logger().LogAdded();
    // Subscribed only after the scene is open, so that messages from the start of the game don't
    // count. It has to be unsubscribed before `faults` goes out of scope.
    log.Subscribe<&Faults::OnLogAdded>(&faults);
    Raise(LEFT, {}, true);
    Raise(Scored(LEFT, {1006}), {});
    // An opponent who has no place in the scene.
    Raise<ScheduleHeroAttackEventData>(1006, 1199);
    Raise(Scored(LEFT, {1006}), RIGHT);
    driver->Wait(1);
    log.Unsubscribe<&Faults::OnLogAdded>(&faults);
    // Comparing the lists instead of their sizes makes a failure print the messages themselves.
    EXPECT_EQ(faults.lines, std::vector<std::string>());
}

TEST_F(BattleSceneTest, CameraFollowsTheLeadingTeam) {
    Open<BattleLocation>("battle/scene/line").Setup(0);
    Raise(LEFT, RIGHT, true);
    AwaitLooks();
    // Rounded, so that positions can be compared exactly with whole numbers.
    const auto place = [this](const char* node) { return std::round(driver->Find(node).LocalPosition().x); };
    // When the battle is opened, the camera is in its position at once.
    Raise<ScoreUpdatedEventData>(30, 10);
    EXPECT_EQ(place("World/Camera"), 150);
    EXPECT_EQ(place("Battle/Team1"), 150);
    // Each expected position differs from the one before (150, 0, 150, -150, 0), so every round
    // has a movement to observe. A clear lead moves everything by 150, while 45 to 55 is close
    // enough to stay in the middle.
    for (const auto& [first, second, x] :
         {std::tuple(0, 0, 0), std::tuple(40, 0, 150), std::tuple(0, 1, -150), std::tuple(45, 55, 0)}) {
        SCOPED_TRACE(first);
        const float before = place("World/Camera");
        Raise<ScoreUpdatedEventData>(first, second);
        driver->Wait(0.4f);
        EXPECT_NE(place("World/Camera"), before);
        // After 0.4 s the camera is still on its way, and after 1.2 s it has arrived.
        EXPECT_NE(place("World/Camera"), x);
        driver->Wait(0.8f);
        EXPECT_EQ(place("World/Camera"), x);
        EXPECT_EQ(place("Battle/Team1"), x);
        EXPECT_EQ(place("Battle/Team2"), x);
    }
    auto& plate = driver->Find("Stage").AddChild("Plate").Add<BattleHeroFollower>();
    IBattleHeroPosition& hero = *Figure("Team2/Right2").BattleHeroPosition();
    plate.Setup(hero.Transform(), hero.Camera());
    // The player scrolls the battleground.
    driver->Drag("Stage/Scene/View", {-100, 0});
    driver->Step(3);
    EXPECT_NEAR(place("World/Camera"), 90, 12);
    EXPECT_TRUE(hero.IsVisible());
    // The display changes its size, as when a phone is unfolded or shows two apps side by side.
    for (const Screen& size : {Screen{720, 1280}, Screen{1440, 1280}, Screen{1280, 960}, Screen{720, 1600}}) {
        SCOPED_TRACE(size.x);
        driver->Get<engine::Display>().Resize(size.x, size.y);
        driver->Step();
        // The plate is on the screen and the hero in the world, so the camera's position is
        // subtracted: a hero at 200 with the camera at 90 puts the plate at 110. This has to hold
        // one frame after each change of size.
        EXPECT_NEAR(plate.Owner().WorldPosition().x,
                    hero.Transform()->WorldPosition().x - place("World/Camera"), 1);
        EXPECT_NEAR(plate.Owner().WorldPosition().y, hero.Transform()->WorldPosition().y, 1);
    }
}

TEST_F(BattleSceneTest, DicesFollowerAndLightUseTheBattlesCamera) {
    // The template reuses the normal scene and lets its camera notify the light as well as the
    // location. It has to be written before Open loads it.
    Write("dice_scene.json", R"({
      "template": "battle/scene/line",
      "parts": {"World/Camera": {"BattleCamera": {"_onCameraMove": ["BattleLocation.OnCameraMove", "/Light:DicesLightBehaviour.OnCameraMove"]}}},
      "children": [
        {"name": "Dice", "rect": {"size": [80, 80]}, "DicesFollower": {"_camera": "/World/Camera", "_targetTransform": "/World/Battle/Team2"}},
        {"name": "Light", "DicesLightBehaviour": {"_multiplier": 0.5, "_dicesShadows": ["/Shadow"]}},
        {"name": "Shadow"}
      ]
    })");
    Open<BattleLocation>("dice_scene").Setup(0);
    engine::Node& dice = driver->Find("Scene/Dice");
    const auto place = [this] { return driver->Find("Battle/Team2").WorldPosition().x; };
    EXPECT_NEAR(dice.WorldPosition().x, place(), 1);
    Raise<ScoreUpdatedEventData>(10, 10);
    Raise<ScoreUpdatedEventData>(40, 0);
    driver->Wait(1.5f);
    // The teams lead the camera to 150, and the multiplier of 0.5 turns that into 75 in the
    // opposite direction, for both the light's rotation and the shadow's shift.
    EXPECT_NEAR(driver->Find("Scene/Light").WorldRotation(), -75, 0.1f);
    EXPECT_NEAR(driver->Find("Scene/Shadow").LocalPosition().x, -75, 0.1f);
    // The player scrolls the battleground, and later the dice appear again.
    driver->Drag("Stage/Scene/View", {100, 0});
    driver->Step(3);
    EXPECT_NEAR(dice.WorldPosition().x, 0, 1) << "the dice only move when they are shown again";
    dice.SetActive(false);
    dice.SetActive(true);
    const float seen = place() - driver->Find("World/Camera").WorldPosition().x;
    // Makes sure that the new position is far from 0, so that the next check can't pass for dice
    // that stayed where they were.
    EXPECT_GT(seen, 30);
    EXPECT_NEAR(dice.WorldPosition().x, seen, 1);
}

TEST_F(BattleSceneTest, FightersAttackTheBossWhenTheyScore) {
    constexpr std::int64_t BOSS_BATTLE = 9100;
    auto& scene = Open<BossEventLocation>("battle/scene/boss");
    // Becomes empty when its node is destroyed, so it can be tested after the former boss is gone.
    engine::Ref<engine::Node> former;
    for (const std::int64_t event : {501, 502, 256}) {
        // The event decides which boss appears, so it has to change before Setup reads it.
        GameServices::Writable(&game::model::Root::battleLog)->GetBattle(BOSS_BATTLE)->eventId->Update(event);
        scene.Setup(BOSS_BATTLE, 0);
        Until([this] { return driver->FindAll("Loading/Spinner").empty(); });
        const auto& boss = driver->Find<BattleBoss>("World/Battle/Place");
        EXPECT_FALSE(former) << "each event has its own boss";
        former = &boss.Owner();
        scene.Setup(BOSS_BATTLE, 0);
        // Compares addresses: a second Setup for the same event has to keep the boss and not build
        // an equal one.
        EXPECT_EQ(&driver->Find<BattleBoss>("World/Battle/Place"), &boss);

        Raise(LEFT, {}, true);
        AwaitLooks();
        auto& animator = driver->Find<engine::Animator>("World/Battle/Place");
        EXPECT_EQ(animator.CurrentState(), engine::NameHash("Rest"));
        Raise(Scored(LEFT, {1006, 1011}), {});
        Film("boss" + std::to_string(event), 6, 0.1f);
        // Film has moved the game on by 0.6 s, enough for the blows to land. With fewer or closer
        // pictures the boss might not have been hit yet.
        EXPECT_EQ(animator.CurrentState(), engine::NameHash("Hit"));
        Film("boss" + std::to_string(event) + "-hit", 3, 0.1f);
        driver->Wait(1);
    }
    EXPECT_EQ(GameServices::GetService<IBattleHeroesProvider>()->GetHero(WREN, true),
              &Figure("Fighters/Own"));
    scene.Owner().SetActive(false);
    // The scene provides the heroes only while it is active, so code that asks for this service
    // has to expect null.
    EXPECT_EQ(GameServices::GetService<IBattleHeroesProvider>(), nullptr);
}

}  // namespace
}  // namespace client
