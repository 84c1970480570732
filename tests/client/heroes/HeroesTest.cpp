/*
 * Runs the game against a test server and checks the animated hero figures, the looks they are
 * built from and the markers for online players. Figures are mostly added to a sheet over the home
 * screen, which `Open` must create first, and are given a look, a mount and an emotion. Their
 * parts load over several frames, so tests wait until loading ends and then check separately
 * whether it succeeded. Looks reach the game through server updates or through data fed directly
 * into its model, and a listening component records the resulting changes.
 */
#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroLooks.h"
#include "client/heroes/HeroRenderer.h"
#include "client/heroes/OnlineMarkers.h"
#include "client/heroes/PredefinedSkin.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "framework/assets/AssetsLoader.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"
#include "game/model/GameDataWarehouse.h"
#include "game/model/Guilds.h"
#include "game/model/OnlinePlayers.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {
namespace {

/// The look has the server's ids for skin colour, hair, face, eyes, armour and weapon, then the gender.
struct Hero {
    game::model::IPlayerSkin::RawData look;
    AvatarEmotion emotion = AvatarEmotion::Normal;
    // Zero stands for no mount.
    std::uint64_t mount = 0;
};

// Mixes both genders, several emotions and the mounts 701 to 705. The first entry, without a
// mount, also serves tests that need just one ordinary hero.
constexpr Hero HEROES[] = {
    {{17, 178, 302, 13, 501, 601, 0}},
    {{101, 206, 337, 403, 509, 605, 1}, AvatarEmotion::Happy},
    {{354, 121, 328, 129, 502, 602, 0}, AvatarEmotion::Happy2},
    {{18, 276, 97, 402, 35, 161, 1}, AvatarEmotion::Angry},
    {{19, 70, 307, 405, 508, 608, 1}, AvatarEmotion::Surprised},
    {{17, 277, 99, 402, 502, 161, 0}, AvatarEmotion::Normal, 704},
    {{0, 43, 44, 45, 42, 46, 0}},
    {{106, 208, 328, 405, 507, 607, 1}, AvatarEmotion::Normal, 705},
    {{354, 209, 307, 406, 509, 605, 1}},
    {{18, 207, 303, 13, 504, 603, 0}, AvatarEmotion::Flexing},
    {{101, 178, 302, 402, 256, 155, 0}, AvatarEmotion::Scared},
    {{19, 210, 305, 403, 506, 606, 1}, AvatarEmotion::Happy, 701},
    {{17, 276, 328, 405, 501, 602, 1}, AvatarEmotion::Crying},
    {{106, 121, 97, 406, 508, 608, 0}, AvatarEmotion::Angry, 702},
    {{354, 277, 305, 129, 35, 601, 0}, AvatarEmotion::Tired},
    {{18, 70, 337, 403, 256, 605, 1}, AvatarEmotion::Happy2, 703},
    {{101, 209, 328, 13, 504, 603, 1}, AvatarEmotion::Scared2},
    {{19, 178, 99, 129, 507, 606, 0}, AvatarEmotion::Flexing},
    {{17, 208, 302, 402, 506, 46, 1}, AvatarEmotion::Sad},
    {{354, 206, 307, 406, 507, 607, 1}, AvatarEmotion::Normal, 703},
};

/// Shows heroes side by side. Their looks consist of files that the server offers.
class HeroesTest : public GameOnDevice {
protected:
    static constexpr int COLUMNS = 4;
    static constexpr engine::Vec2 CELL{160, 200};

    HeroesTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") { screen = {1080, 1688}; }

    void Open() {
        Start();
        Until([this] { return GameServices::Data() && driver->Sees("PlayerName"); });
        _sheet = &driver->GetScene().Create("Sheet");
        _sheet->Add<engine::Canvas>().SetSortingOrder(1000);
        engine::Node& ground = _sheet->AddChild("Ground");
        ground.SetAnchors({0, 0}, {1, 1});
        ground.SetSizeDelta({0, 0});
        ground.Add<engine::Image>().SetColor({0.36f, 0.42f, 0.62f, 1});
    }

    // Starts loading the hero's parts and returns at once, so callers wait for `IsLoading` to
    // become false before they check the figure.
    HeroRenderer& Add(const Hero& hero) {
        const auto widget = driver->Get<engine::Resources>().Load<engine::Template>("widgets/hero");
        engine::Node& node = engine::Instantiate(widget->Root(), _sheet);
        const int index = static_cast<int>(_heroes.size());
        node.SetAnchors({0, 1}, {0, 1});
        node.SetPivot({0.5f, 0});
        // The pivot is at the middle of the lower edge, so this is where the hero stands. Index 5
        // is in column 1 of row 1: x is 1.46 * 160 = 233.6 and y is -2 * 200 + 6 = -394, just
        // above the bottom of its cell.
        node.SetAnchoredPosition({(static_cast<float>(index % COLUMNS) + 0.46f) * CELL.x,
                                  -static_cast<float>(index / COLUMNS + 1) * CELL.y + 6});
        node.SetLocalScale(0.64f);
        auto& figure = *node.Get<HeroRenderer>();
        figure.Setup(std::make_shared<PredefinedPlayerSkin>(hero.look),
                     std::make_shared<PredefinedPlayerMount>(hero.mount, -1), 0);
        figure.SetupEmotion(hero.emotion);
        _heroes.push_back(&figure);
        return figure;
    }

    /// Uses only a few frames, as each of them draws all heroes.
    void Pass(float seconds) { driver->Step(4, seconds / 4); }

    void Save(const std::string& name) {
        driver->SavePicture(std::filesystem::path(testing::TempDir()) / ("heroes-" + name + ".png"));
    }

    // In the order of the `Add` calls, which also decides the cell. A figure created without `Add`
    // is not listed and not awaited with the others.
    std::vector<HeroRenderer*> _heroes;
    engine::Node* _sheet = nullptr;
};

TEST_F(HeroesTest, AllPartsOfTwentyLooksAreLoaded) {
    Open();
    for (const Hero& hero : HEROES) Add(hero);
    Until([this] { return std::ranges::none_of(_heroes, &HeroRenderer::IsLoading); });
    // Loading also ends when parts have failed, so the wait above doesn't prove that they are
    // there.
    for (const HeroRenderer* const hero : _heroes) EXPECT_TRUE(hero->ElementsLoadedSuccessfully());
    Pass(0.4f);
    Save("idle");
    for (HeroRenderer* const hero : _heroes) {
        // Clears the emotions from the list, so that the following pictures show the movements
        // alone.
        hero->SetupEmotion(AvatarEmotion::Normal);
        hero->Run(true);
    }
    Pass(0.66f);
    Save("run");
    for (HeroRenderer* const hero : _heroes) {
        hero->Run(false);
        hero->Attack(true);
    }
    Pass(0.2f);
    Save("attack-begins");
    Pass(0.17f);
    Save("attack");
    Pass(1);
    for (HeroRenderer* const hero : _heroes) hero->GetHit(true);
    Pass(0.16f);
    Save("hit");
}

TEST_F(HeroesTest, HeroStoppedWhileInactiveStandsStillAfterwards) {
    Open();
    HeroRenderer& hero = Add(HEROES[0]);
    Until([&] { return !hero.IsLoading(); });
    Pass(0.4f);
    // Taken after a short while at rest, to compare with the state at the end.
    const engine::NameHash idle = hero.Animator()->CurrentState();
    hero.Run(true);
    Pass(0.4f);
    // If running didn't change the state, the last check would pass without proving anything.
    ASSERT_NE(hero.Animator()->CurrentState(), idle);
    hero.Owner().SetActive(false);
    // The order comes while the figure is inactive and must still count when it is active again.
    // Otherwise the hero would go on running on the spot.
    hero.Run(false);
    hero.Owner().SetActive(true);
    Pass(0.4f);
    EXPECT_EQ(hero.Animator()->CurrentState(), idle);
}

/// Records all changes of looks.
struct Changes final : engine::Component, framework::Listens<game::model::SkinChangedEventData> {
    static void Describe(engine::Descriptor<Changes>&) {}
    void Awake() override { Listen(this); }
    void OnEvent(const game::model::SkinChangedEventData& event) override {
        // Keeps repeated ids, so the length tells how many changes there were, whoever they
        // concern.
        of.push_back(event.playerId);
        // An event without a skin leaves the last known hair in place, whereas a missing mount is
        // recorded as 0.
        if (event.skin) hair[event.playerId] = event.skin->HairId();
        mount[event.playerId] = event.mount ? event.mount->Id() : 0;
    }

    std::vector<std::int64_t> of;
    std::map<std::int64_t, std::uint64_t> hair;
    std::map<std::int64_t, std::uint64_t> mount;
};

TEST_F(HeroesTest, LooksAreFoundOrRequestedAndFollowUpdates) {
    constexpr std::int64_t MIRA = 1002;
    constexpr std::int64_t MOSI_WITHOUT_GUILD = 1502;
    Open();
    auto& looks = *GameServices::GetService<HeroLooks>();
    const auto now = GameServices::GetCurrentTimestamp();
    EXPECT_EQ(looks.GetSkin(HeroLooks::TRAINING_DUMMY)->ArmorId(), 42u);
    EXPECT_EQ(looks.GetSkin(WREN)->HairId(), 206u);
    EXPECT_EQ(looks.GetMount(WREN, now)->Id(), 703u);
    const std::int64_t expiry = looks.GetMount(WREN, now)->ExpiredTime();
    EXPECT_TRUE(looks.GetMount(WREN, expiry - 1));
    // The mount is gone at the very second of its expiry and not one later.
    EXPECT_FALSE(looks.GetMount(WREN, expiry));

    // The loop over the requests below must see only those caused by the next three calls.
    server.ForgetRequests();
    EXPECT_EQ(looks.GetSkin(0)->GetRawData(), game::model::IPlayerSkin::RawData{});
    // Ids that can't belong to a player give an empty look and, as the loop below confirms, no
    // request.
    EXPECT_EQ(looks.GetSkin(-5)->HairId(), 0u);
    // The first call can only return an empty look, but it makes the game ask for the profile.
    // Repeating it gives the hair once the answer is in.
    EXPECT_EQ(looks.GetSkin(MOSI_WITHOUT_GUILD)->HairId(), 0u);
    Until([&] { return looks.GetSkin(MOSI_WITHOUT_GUILD)->HairId() != 0; });
    for (const server::Json& request : SentRequests(server, "logged/player/getprofile"))
        EXPECT_EQ(server::Number(server::At(request, {"id"})), MOSI_WITHOUT_GUILD);

    const auto& changes = driver->GetScene().Create("Changes").Add<Changes>();
    // The new hair must differ from the old one, or the change couldn't be noticed.
    ASSERT_NE(looks.GetSkin(MIRA)->HairId(), 209u);
    server.With([](server::World& world) {
        server::Player& mira = world.Enter(MIRA);
        world.Change(mira, server::Json::Parse(R"({"player": {"skin": [17, 209, 302, 402, 507, 605, 1]}})"));
        world.ShowMember(mira);
    });
    Until([&] { return std::ranges::count(changes.of, MIRA) > 0; });
    EXPECT_EQ(looks.GetSkin(MIRA)->HairId(), 209u);
}

TEST_F(HeroesTest, LooksFromAllUpdatesOfOneFrameAreApplied) {
    constexpr std::int64_t MIRA = 1002;
    constexpr std::int64_t ALEX = 1003;
    constexpr std::int64_t VISITOR = 8001;
    constexpr std::int64_t BATTLE = 900;
    Open();
    // Wait, or the server's own data about the guild could arrive between the updates below.
    UntilAnswered();
    GameServices::LocalData()->observedBattles.push_back(BATTLE);
    const auto& changes = driver->GetScene().Create("Changes").Add<Changes>();
    // Puts all given updates into one response, so that the game handles them together, then lets
    // four frames pass.
    const auto receive = [this](std::initializer_list<const char*> updates) {
        game::model::NetworkResponse news;
        for (const char* const update : updates)
            news.dataUpdates.push_back(framework::ReadTree<game::model::Root>(update));
        GameServices::GetService<game::model::GameDataWarehouse>()->OnNetworkDataReceived(std::move(news));
        driver->Step(4);
    };
    const auto hair = [](std::int64_t player) {
        return GameServices::GetService<HeroLooks>()->GetSkin(player)->HairId();
    };
    // The first three updates bring one look each, from a guild, a battle and a profile. The last
    // three touch the same guild, battle and profile without a look, and must not make the game
    // miss the earlier ones.
    receive({R"({"guilds": {"11": {"members": {"1002": {"skin": [17, 209]}}}}})",
             R"({"battle_log": {"900": {"fighters": {"0": [{"id": 1003, "skin": [17, 210]}]}}}})",
             R"({"pinfo": {"8001": {"skin": [17, 208]}}})", R"({"guilds": {"11": {"desc": "Awake"}}})",
             R"({"battle_log": {"900": {"fighters": {"0": [{"id": 1004, "sc": 4}]}}}})",
             R"({"pinfo": {"8001": {"del": 1}}})"});
    EXPECT_EQ(hair(MIRA), 209u);
    EXPECT_EQ(hair(ALEX), 210u);
    EXPECT_EQ(hair(VISITOR), 208u);
    // The listener heard of the look although a later update in the same response deleted the
    // profile.
    EXPECT_EQ(changes.hair.at(VISITOR), 208u) << "the deleted profile has been emptied";

    receive({R"({"guilds": {"11": {"members": {"1003": {"skin": [17, 206]}}}}})"});
    // Alex's older look, with hair 210, is still in the data of battle 900. An update about
    // another battle must not bring it back over the newer one from his guild.
    receive({R"({"battle_log": {"901": {"r1": 3}}})"});
    EXPECT_EQ(hair(ALEX), 206u) << "the update doesn't contain his battle";
    EXPECT_EQ(changes.mount.at(ALEX), 702u) << "a new look keeps the mount";
    const std::size_t changesBefore = changes.of.size();
    // Experience is part of the same member data as the look, but changing it alone must raise no
    // event.
    receive({R"({"guilds": {"11": {"members": {"1003": {"xp": 9}, "1004": {"xp": 9}}}}})"});
    EXPECT_EQ(changes.of.size(), changesBefore) << "no look has changed";
}

TEST_F(HeroesTest, LastRequestedLookIsShown) {
    // The three looks differ only in the sixth number, the weapon, so comparing weapons is enough
    // to tell which look is shown.
    constexpr Hero WITH_OAR{{17, 178, 302, 13, 501, 602, 0}};
    constexpr Hero WITH_HAMMER{{17, 178, 302, 13, 501, 606, 0}};
    constexpr Hero WITH_BELL{{17, 178, 302, 13, 501, 608, 0}};
    const auto setup = [](HeroRenderer& figure, const Hero& hero) {
        figure.Setup(std::make_shared<PredefinedPlayerSkin>(hero.look), nullptr, 0);
    };
    /// Returns the area of the weapon's picture, which differs between weapons.
    const auto weapon = [](const HeroRenderer& figure) {
        const auto* const slot = figure.Instance().Owner().Find("Figure/Hips/Torso/ArmBack/WeaponSlot");
        // Zero means that the slot is empty or holds more than one weapon, for instance when an
        // old one wasn't removed.
        if (slot->ChildCount() != 1) return 0.0f;
        const engine::Vec2 size = slot->Child(0).Get<engine::WorldSprite>()->GetSprite()->size;
        return size.x * size.y;
    };
    const auto isReady = [this] { return std::ranges::none_of(_heroes, &HeroRenderer::IsLoading); };
    Open();
    HeroRenderer& first = Add(WITH_OAR);
    HeroRenderer& second = Add(WITH_BELL);
    Until(isReady);
    const auto oar = weapon(first);
    const auto bell = weapon(second);
    // Different areas are what the later comparisons rely on.
    ASSERT_TRUE(oar != 0 && bell != 0 && oar != bell);

    // Change the look back before the first change has been applied.
    setup(first, WITH_BELL);
    setup(first, WITH_OAR);
    // The figure already wears this look, so nothing is left to load.
    EXPECT_FALSE(first.IsLoading());
    driver->Step(10);
    EXPECT_EQ(weapon(first), oar);

    // An event without a look.
    setup(first, WITH_BELL);
    // Such an event names no player and must not make the figure drop the look it was just given.
    game::model::RaiseEvent<game::model::SkinChangedEventData>(0, nullptr, nullptr);
    driver->Step(10);
    Until(isReady);
    EXPECT_EQ(weapon(first), bell);
    setup(first, WITH_OAR);
    driver->Step(10);
    Until(isReady);

    // Both heroes are waiting for the same slow file when one of them gets another look.
    server.FailHttp("/assets/", {.isHeld = true});
    setup(first, WITH_HAMMER);
    setup(second, WITH_HAMMER);
    driver->Step(4);
    EXPECT_TRUE(first.IsLoading() && second.IsLoading());
    EXPECT_EQ(weapon(first), oar) << "the old weapon stays until the new one has loaded";
    // The first figure gives up its wait for the hammer. This must not cancel the file for the
    // second one, which still needs it.
    setup(first, WITH_BELL);
    server.RespondNormally();
    Until(isReady);
    EXPECT_EQ(weapon(first), bell);
    // Together with the success below, this shows that the second figure has got the hammer.
    EXPECT_NE(weapon(second), bell);
    EXPECT_TRUE(second.ElementsLoadedSuccessfully());

    auto& loader = *GameServices::GetService<framework::AssetsLoader>();
    // Assets are released only when nothing uses them, so all figures have to go before the loader
    // is asked.
    for (HeroRenderer* const figure : _heroes) engine::Destroy(figure->Owner());
    // Remove the home screen, because it also shows heroes.
    engine::Destroy(driver->Find("Canvas/Panels"));
    // Lets the destruction take effect before the count is checked.
    driver->Step(2);
    EXPECT_TRUE(loader.AllAssetsAreReleased());
}

TEST_F(HeroesTest, FigureStaysVisibleWhileItsLookChanges) {
    Open();
    const auto& player = *GameServices::Data(&game::model::Root::player);
    // This widget takes the look of the player who is logged in, so `Setup` is never called on it
    // here.
    engine::Node& node = engine::Instantiate(
        driver->Get<engine::Resources>().Load<engine::Template>("widgets/my_hero")->Root(), _sheet);
    auto& hero = *node.Get<HeroRenderer>();
    // A figure is hidden by shrinking it to nothing, while its node stays active. `Instance` is
    // asked each time, as it changes with the gender.
    const auto isHidden = [&] { return hero.Instance().Owner().Find("Figure")->LocalScale().x == 0; };
    const auto mounts = [&] { return hero.Instance().Owner().Find("Figure/MountSlot")->ChildCount(); };
    // Takes the inner part of the message: "gems": 2 becomes {"player": {"gems": 2}}.
    const auto change = [&](const std::string& what) {
        server.With([&](server::World& world) {
            world.Change(world.Enter(WREN), server::Json::Parse(R"({"player": {)" + what + "}}"));
        });
    };
    /// Counts the frames in which the hero is hidden while the gems change.
    const auto countHidden = [&] {
        int hidden = 0;
        for (int gems = 1; gems <= 3; ++gems) {
            change(R"("gems": )" + std::to_string(gems));
            // Counts while it waits, so a hero that vanishes for a moment before the gems arrive
            // is noticed as well.
            const auto count = [&] {
                hidden += isHidden();
                return ValueOf(player.gems) == gems;
            };
            Until(count);
            // The hero could also react a little after the new value is in, so six more frames are
            // watched.
            for (int frame = 0; frame < 6; ++frame) {
                driver->Step();
                hidden += isHidden();
            }
        }
        return hidden;
    };
    Until([&] { return !hero.IsLoading() && !isHidden(); });
    EXPECT_EQ(mounts(), 1);
    EXPECT_EQ(countHidden(), 0);

    // This time is long past, so the mount counts as expired and is taken off.
    change(R"("horse": {"ts": 5})");
    Until([&] { return mounts() == 0 && !hero.IsLoading(); });
    driver->Step(2);
    EXPECT_EQ(countHidden(), 0) << "its mount has expired";

    // Changes the player's look in the game's own data, past the server, and raises the event that
    // tells the figure about it.
    const auto wear = [&](const game::model::IPlayerSkin::RawData& look) {
        player.skin->Load(look);
        RaiseEvent(GameServices::Data()->player);
        driver->Step(4);
        EXPECT_TRUE(hero.IsLoading());
    };
    server.FailHttp("/assets/a_weapon_", {.status = 404});
    wear({17, 178, 302, 13, 501, 608, 1});
    // The gender is the same, so the old parts stay visible while the new weapon is tried.
    EXPECT_FALSE(isHidden());
    Until([&] { return !hero.IsLoading(); });
    EXPECT_FALSE(hero.ElementsLoadedSuccessfully());
    EXPECT_EQ(countHidden(), 0) << "its weapon can't be downloaded";

    // Men and women have separate figures.
    server.FailHttp("/assets/", {.isHeld = true});
    // Remembers the present figure, because `Instance` returns the other one after the change of
    // gender.
    const engine::Node& woman = hero.Instance().Owner();
    wear({17, 178, 302, 13, 502, 606, 0});
    EXPECT_TRUE(isHidden());
    // The new figure is still hidden for want of its parts. Until it is complete the old one
    // stays, so the player never sees an empty place.
    EXPECT_TRUE(woman.IsActive() && woman.Find("Figure")->LocalScale().x > 0);
    server.RespondNormally();
    Until([&] { return !isHidden(); });
    // The old figure goes only once the new one is visible.
    EXPECT_FALSE(woman.IsActive());
    EXPECT_FALSE(hero.IsAppearing()) << "it replaces the other figure at full size";
}

TEST_F(HeroesTest, FailedPartsAreLoadedWithTheNextSetup) {
    Open();
    server.FailHttp("/assets/a_", {.status = 404});
    HeroRenderer& hero = Add(HEROES[0]);
    const auto isReady = [&] { return !hero.IsLoading(); };
    Until(isReady);
    EXPECT_FALSE(hero.ElementsLoadedSuccessfully());

    server.RespondNormally();
    // The look is the same as before. It must not be skipped as unchanged, because its parts are
    // still missing.
    hero.Setup(std::make_shared<PredefinedPlayerSkin>(HEROES[0].look), nullptr, 0);
    Until(isReady);
    EXPECT_TRUE(hero.ElementsLoadedSuccessfully());
}

TEST_F(HeroesTest, PartsAreLoadedWhenTheAssetListArrives) {
    // Without the list of files the game can't know where to get the parts. The request is refused
    // until the server responds normally.
    server.OverrideResponse("unlogged/getfilesinfo", {.error = "busy", .times = server::GameServer::ALWAYS});
    Open();
    HeroRenderer& hero = Add(HEROES[0]);
    driver->Wait(1);
    EXPECT_FALSE(hero.ElementsLoadedSuccessfully());
    server.RespondNormally();
    // The figure must recover by itself, as nobody calls `Setup` again.
    Until([&] { return hero.ElementsLoadedSuccessfully(); }, 0.05f);
}

TEST_F(HeroesTest, FailedPartsAreLoadedAfterARestart) {
    constexpr std::int64_t ALEX = 1003;
    constexpr float AT_ONCE = 0;
    // With no retries a failed download is final at once. The file must be written before the game
    // starts and reads it.
    Write("Vorlith/AssetsConfig.json", R"({"asset": "AssetsConfig", "_downloadingRetries": 0})");
    Open();
    UntilAnswered();
    server.FailHttp("/assets/", {.status = 504});
    // Begins with an empty look and no mount, then follows a real guild member whose mount has to
    // be downloaded.
    HeroRenderer& alex = Add({});
    alex.Setup(GameServices::Data(&game::model::Root::guilds)->FindGuildMember(ALEX));
    // The mount shows whether the download succeeded: its slot has one child then and none
    // otherwise.
    const auto rides = [&] { return alex.Instance().Owner().Find("Figure/MountSlot")->ChildCount() == 1; };
    Until([&] { return !alex.IsLoading(); }, AT_ONCE);
    EXPECT_FALSE(rides());

    server.RespondNormally();
    server.OverrideResponse("unlogged/getstaticdata", {.isHeld = true});
    GameServices::Gameplay()->gameActions.Restart();
    // The id becomes 0 when the restart has dropped the old session, so what follows happens
    // without game data.
    Until([] { return MyId() == 0; });
    // Lets 102 * 0.1 = 10.2 seconds of game time pass while the static data is held back. The
    // figure must still load its mount after such a long gap.
    driver->Step(102, 0.1f);
    server.RespondNormally();
    Until(rides);
}

TEST_F(HeroesTest, FigureWithoutSetupIsVisibleFromTheFirstFrame) {
    Open();
    engine::Node& node = engine::Instantiate(
        driver->Get<engine::Resources>().Load<engine::Template>("widgets/hero")->Root(), _sheet);
    engine::Node& male = *node.Find("Male");
    // Without a look nothing chooses a gender, so the test switches one figure on by hand.
    male.SetActive(true);
    for (int frame = 0; frame < 3; ++frame) {
        // Checked before each step, so the first round covers the state before any frame has run.
        EXPECT_EQ(male.Find("Figure")->LocalScale().y, 1) << frame;
        driver->Step();
    }
}

TEST_F(HeroesTest, ProfileWithoutALookIsRequestedOnce) {
    constexpr std::int64_t GHOST = 777'777;
    constexpr const char* PROFILE = "logged/player/getprofile";
    // This profile has a name but no skin, so even a successful answer leaves the look unknown.
    server.With([](server::World& world) {
        world.Change(server::Json::Parse(R"({"pinfo": {"777777": {"id": 777777, "nm": "Ghost"}}})"),
                     [](const server::Player&) { return false; });
    });
    Open();
    auto& looks = *GameServices::GetService<HeroLooks>();
    // Asks a hundred times over as many frames. The short sleep gives the server real time to
    // answer in between.
    const auto ask = [&] {
        for (int i = 0; i < 100; ++i) {
            looks.GetSkin(GHOST);
            driver->Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    };
    server.ForgetRequests();
    server.OverrideResponse(PROFILE, {.error = "out of order", .times = 1});
    ask();
    // One request that fails and one that succeeds make two. After that the game remembers that
    // there is no look and stops asking.
    EXPECT_EQ(Sent(PROFILE), 2u) << "repeated only after the failure";
}

TEST_F(HeroesTest, PlayerWhoLeavesCountsAsOnlineForAWhile) {
    constexpr std::int64_t NIGHT_OWLS = 11;
    constexpr std::int64_t CHLOE = 1005;
    Open();
    auto& markers = *GameServices::GetService<OnlineMarkers>();
    EXPECT_TRUE(markers.IsOnline(WREN));
    EXPECT_FALSE(markers.IsOnline(0));
    EXPECT_FALSE(markers.IsOnline(HeroLooks::TRAINING_DUMMY));

    server.With([](server::World& world) { world.SetOnline(CHLOE, true); });
    Until([&] { return markers.IsOnline(CHLOE); });
    // Taken while Chloe is online, to show later that she is still counted.
    const int count = markers.GuildOnlineCounter(NIGHT_OWLS);
    EXPECT_GE(count, 2);
    // This is the list as the server reports it, without the delay that the markers add.
    const auto* const listed = GameServices::Data(&game::model::Root::onlinePlayers);
    server.With([](server::World& world) { world.SetOnline(CHLOE, false); });
    // Waits until the game has heard that she left. Before that, the checks below would hold
    // anyway.
    Until([&] { return !listed->IsOnline(CHLOE); });
    EXPECT_TRUE(markers.IsOnline(CHLOE));
    EXPECT_EQ(markers.GuildOnlineCounter(NIGHT_OWLS), count);
    // A guild that the game knows nothing about has nobody online.
    EXPECT_EQ(markers.GuildOnlineCounter(99), 0);
}

}  // namespace
}  // namespace client
