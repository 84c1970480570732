/*
 * Plays through the hero editor as one player and checks three things against each other: the look
 * and mount in the game's data, the figures on screen and the requests that the server receives. A
 * choice changes the data at once, while the figures follow when their pictures are loaded and the
 * look is sent when the editor closes. The helpers work on the open editor, and Items finds only
 * what the current tab shows, so the right tab has to be open before an item is tapped.
 */
#include "client/core/PanelsManager.h"
#include "client/heroes/HeroLooks.h"
#include "client/heroes/HeroRenderer.h"
#include "client/wardrobe/HeroEditPanel.h"
#include "engine/canvas/Canvas.h"
#include "framework/assets/AssetImage.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

constexpr std::uint64_t PIN = 603, OAR = 602;
constexpr std::uint64_t GOAT = 702, HERON = 703, MOTH = 705;

/// Runs the game as Wren, who rides a heron and has many other items to choose from.
class WardrobeTest : public GameOnDevice {
protected:
    using Look = game::model::IPlayerSkin::RawData;

    WardrobeTest() : GameOnDevice(WREN, DELIVERY_FOLDER "/server") {}

    void Open() {
        PanelsManager::Show(PanelType::HeroEdit);
        Until([] { return PanelsManager::GetShowedPanel<HeroEditPanel>(PanelType::HeroEdit); });
        driver->Wait(0.6f);
    }
    void Close() {
        driver->Tap("HeroEdit/Back");
        driver->Wait(0.6f);
    }
    // Dereferences the panel without a check, so it may be called only while the editor is open.
    static HeroEditPanel& Panel() {
        return *PanelsManager::GetShowedPanel<HeroEditPanel>(PanelType::HeroEdit);
    }

    static game::model::Player& Me() { return *GameServices::Writable(&game::model::Root::player); }
    static Look MyLook() { return Me().skin->GetRawData(); }

    // Finds the visible elements for an item by their tag, such as "hero_cosmetic_603" for PIN.
    // The result is empty if the current tab doesn't show the item, and can have several elements:
    // two for GOAT while Wren rides one and has another left.
    std::vector<HeroLookElement*> Items(std::uint64_t id) {
        std::vector<HeroLookElement*> found = Panel().Owner().GetAllInChildren<HeroLookElement>();
        const std::string tag = "hero_cosmetic_" + std::to_string(id);
        std::erase_if(found, [&tag](const HeroLookElement* item) {
            return !item->Owner().IsActive() || item->Owner().Get<framework::TutorialTag>()->Tag() != tag;
        });
        return found;
    }
    void TapItem(std::uint64_t id) { driver->Tap(Items(id).at(0)->Owner()); }

    static void MarkMostItemsAsSeen() {
        auto seen = GameServices::LocalData()->playerSkins.Get();
        std::erase_if(seen, [](std::uint64_t id) { return id == MOTH || id == PIN; });
        GameServices::LocalData()->seenSkins.Modify(
            [&seen](auto& ids) { ids.insert(ids.end(), seen.begin(), seen.end()); });
    }

    void Save(const std::string& name) {
        driver->SavePicture(std::filesystem::path(testing::TempDir()) / ("wardrobe_" + name + ".png"));
    }

    /// Returns the size of the picture of the figure's weapon, which tells the weapons apart.
    static float WeaponSize(engine::Node& figure) {
        const HeroRendererInstance& hero = figure.GetInChildren<HeroRenderer>()->Instance();
        const auto* const slot = hero.Owner().Find("Figure/Hips/Torso/ArmBack/WeaponSlot");
        if (slot->ChildCount() == 0) return 0;
        const engine::Vec2 size = slot->Child(0).Get<engine::WorldSprite>()->GetSprite()->size;
        // Only the area is compared, so the weapons in these tests need pictures of different
        // areas: 20 x 90 and 30 x 60 would both give 1800.
        return size.x * size.y;
    }
    /// Waits until all pictures are loaded. The server needs real time to send them.
    void WaitForPictures(Where where = Where::current()) {
        const auto isComplete = [] {
            const auto pictures = Panel().Owner().GetAllInChildren<framework::AssetImage>();
            const auto isThere = [](const auto* image) {
                // Hidden images count as loaded, because waiting for them might never end.
                return !image->Owner().IsActive() || image->GetSprite();
            };
            return std::ranges::all_of(pictures, isThere) &&
                   !Panel().Owner().GetInChildren<HeroRenderer>()->IsLoading();
        };
        Until(isComplete, where, "all pictures");
        driver->Wait(0.7f);
    }
};

TEST_F(WardrobeTest, TabsHaveNoLayoutFlaws) {
    constexpr struct {
        Screen screen;
        const char* language;
    } PLAYERS[] = {{{720, 1280}, "de"}, {{1080, 2340}, "en"}};
    for (const auto& player : PLAYERS) {
        screen = player.screen;
        Start();
        EnterHome();
        GameServices::LocalData()->preferredLanguage.Set(player.language);
        MarkMostItemsAsSeen();
        Open();
        for (const std::string tab : {"Armor", "Weapon", "Hair", "Face", "Eyes", "Skin", "Mount"}) {
            driver->Tap("Tabs/" + tab);
            driver->Wait(0.5f);
            // Trying out a mount that Wren doesn't ride brings up the Ride button, so the check
            // covers it, too.
            if (tab == "Mount") TapItem(MOTH);
            WaitForPictures();
            for (const std::string& flaw : engine::FindFlaws(Panel().Owner()))
                ADD_FAILURE() << tab << ": " << flaw;
            Save(std::to_string(screen.y) + "_" + tab);
        }
    }
}

TEST_F(WardrobeTest, ChoiceIsShownEverywhereAtOnceAndSentOnceOnClosing) {
    Start();
    EnterHome();
    // Stands for any other place that shows the player's hero.
    engine::Node& elsewhere = driver->GetScene().Create("Elsewhere");
    elsewhere.Add<engine::Canvas>();
    engine::Instantiate(driver->Get<engine::Resources>().Load<engine::Template>("widgets/my_hero")->Root(),
                        &elsewhere);
    Open();
    server.ForgetRequests();
    const Look before = MyLook();
    driver->Tap("Tabs/Weapon");
    WaitForPictures();
    const float lantern = WeaponSize(elsewhere);
    TapItem(PIN);
    // The data must change with the tap itself, so there is no wait before this check. The figures
    // need time to load the picture, so they are polled.
    EXPECT_EQ(MyLook()[5], PIN);
    Until([&] { return WeaponSize(elsewhere) != lantern; });
    Until([&] { return WeaponSize(Panel().Owner()) == WeaponSize(elsewhere); });
    EXPECT_EQ(GameServices::GetService<HeroLooks>()->GetSkin(WREN)->WeaponId(), PIN);

    // Switch between two weapons in quick succession.
    const float pin = WeaponSize(elsewhere);
    // Calls Select directly, because the first two choices must fall into the same frame. The
    // picture of OAR may finish loading after PIN was chosen again and must not replace it.
    Items(OAR).at(0)->Select();
    Items(PIN).at(0)->Select();
    driver->Step();
    Items(OAR).at(0)->Select();
    driver->Step();
    Items(PIN).at(0)->Select();
    driver->Wait(1);
    EXPECT_EQ(WeaponSize(elsewhere), pin);
    EXPECT_EQ(WeaponSize(Panel().Owner()), pin);

    // Five choices so far, none of them sent.
    EXPECT_EQ(Sent("logged/player/setskin"), 0u);
    Close();
    Until([this] { return Sent("logged/player/setskin") > 0; });
    // Leaves time for a second request, which the count below would reveal.
    driver->Wait(0.5f);
    EXPECT_EQ(Sent("logged/player/setskin"), 1u);
    Look after = before;
    after[5] = PIN;
    EXPECT_EQ(MyLook(), after);
    server.With([](server::World& world) {
        EXPECT_EQ(world.Enter(WREN).own.Find("player")->Find("skin")->Items()[5].Write(), "603");
    });
    EXPECT_EQ(WeaponSize(driver->Find("Message/View/Hero")), pin);

    // A look that hasn't been loaded isn't sent.
    Me().skin->Clear();
    server.ForgetRequests();
    Open();
    Close();
    EXPECT_EQ(Sent("logged/player/setskin"), 0u);
}

TEST_F(WardrobeTest, RefusedLookIsUndoneEvenIfTheEditorIsOpenAgain) {
    Start();
    EnterHome();
    Open();
    const Look woman = MyLook();
    // Holds the refusal back, so that the editor can be open again when it arrives.
    server.OverrideResponse("logged/player/setskin", {.isHeld = true, .error = "not yours"});
    driver->Tap("Genders/Man");
    Close();
    Until([this] { return Sent("logged/player/setskin") == 1; });
    Open();
    EXPECT_FALSE(driver->Sees("Genders/Woman/On"));
    server.RespondNormally();
    Until([&] { return MyLook() == woman; });
    driver->Wait(0.1f);
    EXPECT_TRUE(driver->Sees("Genders/Woman/On"));
    Close();
    // The editor was opened with the man's look and closes with the restored one, so a second
    // request is expected. The count includes the refused one.
    Until([this] { return Sent("logged/player/setskin") == 2; });
    UntilAnswered();
    EXPECT_EQ(MyLook(), woman);
}

TEST_F(WardrobeTest, MountIsOnlyTriedOutUntilThePlayerRidesIt) {
    // The id of the mount that is forced onto the figure for now, or 0 if there is none.
    const auto shown = [] { return Me().forcedMount ? Me().forcedMount->Id() : 0; };
    Start();
    EnterHome();
    Open();
    driver->Tap("Tabs/Mount");
    driver->Wait(0.5f);
    EXPECT_EQ(shown(), HERON);
    EXPECT_FALSE(driver->Sees("Sheet/Ride"));
    TapItem(MOTH);
    EXPECT_EQ(shown(), MOTH);
    EXPECT_EQ(driver->Text("List/Attack"), "+25%");
    EXPECT_TRUE(driver->Sees("Sheet/Ride"));
    TapItem(MOTH);
    EXPECT_EQ(shown(), 0u) << "the second tap ends trying it out";
    EXPECT_EQ(driver->Text("List/Attack"), "+10%");

    TapItem(MOTH);
    driver->Tap("Tabs/Hair");
    // Leaving the tab ends the trial, too, but goes back to the ridden mount instead of 0.
    EXPECT_EQ(shown(), HERON);
    driver->Tap("Tabs/Mount");
    driver->Wait(0.5f);
    TapItem(MOTH);
    // Closes the editor in the middle of a trial. That must remove the forced mount and leave the
    // real one alone, without a request.
    Panel().ForceClose();
    driver->Wait(0.5f);
    EXPECT_EQ(shown(), 0u);
    EXPECT_EQ(Me().mount->Id(), HERON);
    EXPECT_EQ(Sent("logged/player/mountskin"), 0u);

    Open();
    // No tap on the tab is needed here, because the editor opens on the Mount tab again. Items
    // wouldn't find the goat otherwise.
    TapItem(GOAT);
    driver->Tap("Sheet/Ride");
    EXPECT_FALSE(driver->Sees("Sheet/Ride"));
    Until([] { return Me().mount->Id() == GOAT; });
    driver->Wait(0.5f);
    // Wren has one goat left besides the one that she rides.
    ASSERT_EQ(Items(GOAT).size(), 2u);
    EXPECT_TRUE(Items(GOAT)[0]->Owner().Find("View/Ridden")->IsActive());
    EXPECT_FALSE(Items(GOAT)[1]->Owner().Find("View/Ridden")->IsActive());
    WaitForPictures();
    Save("ridden");

    // The mount expires while Wren is on another screen.
    Close();
    // Sets the expiry time to 5, which is long past. Once the game has received that, the figure
    // must be shown without a mount.
    server.With([](server::World& world) {
        world.Change(world.Enter(WREN), server::Json::Parse(R"({"player": {"horse": {"ts": 5}}})"));
    });
    Until([] { return Me().mount->ExpiredTime() == 5; });
    Open();
    WaitForPictures();
    const auto& hero = Panel().Owner().GetInChildren<HeroRenderer>()->Instance();
    EXPECT_EQ(hero.Owner().Find("Figure/MountSlot")->ChildCount(), 0);
}

TEST_F(WardrobeTest, WornItemStaysMarkedWhenNewItemsMoveIt) {
    Start();
    EnterHome();
    Open();
    const auto marked = [] {
        std::vector<const HeroLookElement*> found;
        for (const auto* const item : Panel().Owner().GetAllInChildren<HeroLookElement>())
            if (item->Owner().IsActive() && item->Owner().Find("View/Selected")->IsActive())
                found.push_back(item);
        return found;
    };
    // Entry 4 belongs to the tab on which the editor opens, so Items finds the worn item without a
    // tap on a tab.
    const std::uint64_t worn = MyLook()[4];
    EXPECT_EQ(marked().size(), 1u);
    constexpr std::uint64_t FLOUR_SACK = 42;
    ASSERT_TRUE(Items(FLOUR_SACK).empty());
    server.With([](server::World& world) {
        world.Change(world.Enter(WREN),
                     server::Json::Parse(R"({"player_skins": {"42": {"id": 42, "c": 2}}})"));
    });
    Until([this] { return !Items(FLOUR_SACK).empty(); });
    ASSERT_EQ(marked().size(), 1u);
    // Looks the worn item up again, because the list may have given its earlier element to another
    // item. The mark must follow the item, not the position.
    EXPECT_EQ(marked().front(), Items(worn).at(0));
}

TEST_F(WardrobeTest, EachGenderKeepsItsOwnLook) {
    Start();
    EnterHome();
    Open();
    const Look woman = MyLook();
    driver->Tap("Genders/Man");
    driver->Wait(0.5f);
    const Look man = MyLook();
    EXPECT_EQ(Me().Gender(), game::model::PlayerGender::Male);
    // One entry of a full look is 0. A second 0 would be a part for which the man has no item.
    EXPECT_EQ(std::ranges::count(man, 0u), 1) << "every part of the look has an item";
    driver->Tap("Genders/Woman");
    EXPECT_EQ(MyLook(), woman);
    driver->Tap("Genders/Man");
    EXPECT_EQ(MyLook(), man);
}

TEST_F(WardrobeTest, NewItemsAreMarkedUntilTheyAreTapped) {
    Start();
    EnterHome();
    Open();
    driver->Tap("Tabs/Weapon");
    driver->Wait(0.5f);
    const auto isNew = [this](std::uint64_t id) {
        return Items(id).at(0)->Owner().Find("View/New")->IsActive();
    };
    EXPECT_TRUE(isNew(PIN));
    TapItem(PIN);
    EXPECT_FALSE(isNew(PIN));
    EXPECT_TRUE(driver->Sees("Tabs/Weapon/New"));
    // Only the items of the open tab are active, so this selects all weapons and leaves the mark
    // on the Hair tab alone.
    for (HeroLookElement* const item : Panel().Owner().GetAllInChildren<HeroLookElement>())
        if (item->Owner().IsActive()) item->Select();
    driver->Step(2);
    EXPECT_FALSE(driver->Sees("Tabs/Weapon/New"));
    EXPECT_TRUE(driver->Sees("Tabs/Hair/New"));
}

}  // namespace
}  // namespace client
