/*
 * Tests founding a guild and editing its banner and settings, from the taps in the panels to the
 * data on the server. Founding leads from the banner panel to the details panel, and the banner
 * can be edited again from there. The base fixture starts the game as a given player and offers
 * helpers for typing, choosing and checking the layout. The fixture for the guild master starts as
 * another player and compares three states: the banner in the client's model, the picture on the
 * home screen and the banner on the server.
 */
#include "client/banners/GuildBanner.h"
#include "client/banners/GuildBannerLooks.h"
#include "client/banners/PredefinedGuildBannerLook.h"
#include "client/core/GuildLookup.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/guild/founding/GuildBannerEditPanel.h"
#include "engine/canvas/HostKeyboard.h"
#include "engine/canvas/InputField.h"
#include "engine/render/View.h"
#include "framework/ui/VorlithButton.h"
#include "game/model/Guilds.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

namespace looks = game::model::GuildBannerLookExtension;
using Ids = std::vector<std::int32_t>;

class FoundingTest : public GameOnDevice {
protected:
    static constexpr std::int64_t MIRA = 1002, NIGHT_OWLS = 11;

    explicit FoundingTest(std::int64_t guest = WREN) : GameOnDevice(guest) {
        Start();
        WaitFor("PlayerName");
    }

    // Deletes with 20 presses of Backspace, so a text of more than 20 characters would leave a
    // rest in front of the new one.
    void Replace(const std::string& field, const std::string& text) {
        driver->Tap(field);
        for (int i = 0; i < 20; ++i) driver->PressKey(engine::Key::Backspace);
        driver->Type(text);
    }
    // Taps by position, because the choices are pictures without texts. The index is also the id
    // that ends up in the banner's data, as the founding test shows.
    void TapChoice(int index) {
        auto& choices = driver->Find("Sheet/Choices/Content");
        driver->Tap(choices.Child(index));
        driver->Wait(0.4f);
    }
    void Check(const std::string& panel, const std::string& name) {
        driver->SavePicture(testing::TempDir() + "founding_" + name + ".png");
        for (const std::string& flaw : engine::FindFlaws(driver->Find("Panels/" + panel)))
            ADD_FAILURE() << name << ": " << flaw;
    }
    // Reads the banner from the server's world, independently of what the client believes. It is
    // empty if the guild has no banner there.
    Ids BannerOf(std::int64_t guild) {
        Ids ids;
        server.With([&](server::World& world) {
            const auto path = std::to_string(guild);
            for (const auto& id : server::At(world.Common(), {"guilds", path, "banner"}).Items())
                ids.push_back(static_cast<std::int32_t>(server::Number(id)));
        });
        return ids;
    }
};

TEST_F(FoundingTest, KeyboardDoesNotCoverTheEditedField) {
    driver->Tap("BottomMenu/Guilds");
    WaitFor("GuildSearch/Content/Found/Create");
    driver->Tap("GuildSearch/Content/Found/Create");
    WaitFor("GuildBannerCreate");
    driver->Tap("Sheet/Next");
    WaitFor("GuildCreate");
    // The keyboards of most phones have about this height.
    const float height = 0.4f * driver->Get<engine::Display>().ScreenSize().y;
    driver->Get<engine::HostKeyboard>().SetHeight(height);
    const auto place = [this](const char* field) { return engine::MiddleOnScreen(driver->Find(field)); };
    // Measured while the keyboard is closed, as the place to which the page has to return.
    const engine::Vec2 resting = place("GuildCreate/Content/Name");
    driver->Tap("GuildCreate/Content/Description");
    driver->Type("We play at night");
    driver->SavePicture(testing::TempDir() + "founding_keyboard.png");
    const engine::Node& field = driver->Find("GuildCreate/Content/Description");
    // Screen positions grow upwards from the bottom, so the field's lower edge has to be above the
    // keyboard's height.
    EXPECT_GT(engine::View::Main().ToScreen(field.WorldBounds().Min()).y, height);
    // The page moves back only when the finger has been lifted, so that the tap reaches its target.
    driver->Tap("GuildCreate/Content/Name");
    driver->Type("Owls");
    EXPECT_EQ(place("GuildCreate/Content/Name"), resting);
}

TEST_F(FoundingTest, PlayerFoundsAGuildWithTheChosenBannerAndSettings) {
    driver->Tap("BottomMenu/Guilds");
    WaitFor("GuildSearch/Content/Found/Create");
    driver->Tap("GuildSearch/Content/Found/Create");
    WaitFor("GuildBannerCreate");
    // The choices of this test become the ids expected at its end: icon 4, icon color 3, flag 2
    // and later crown 5 give {4, 3, 5, 2, 0, 0}. The crown comes third there, although it is
    // chosen last, and the two parts that weren't touched stay 0.
    TapChoice(4);
    driver->Tap("Tabs/IconColor");
    TapChoice(3);
    driver->Tap("Tabs/Cloth/Flag");
    TapChoice(2);
    Check("GuildBannerCreate", "banner");
    driver->Tap("Sheet/Next");
    WaitFor("GuildCreate");

    driver->Tap("GuildCreate/Content/Name");
    driver->Type("Owl");
    // Three letters are too few for a name. The rest is typed into the same field, which makes it
    // "Owls of Dawn".
    EXPECT_FALSE(driver->Find<framework::VorlithButton>("GuildCreate/Content/Next").IsInteractable());
    driver->Type("s of Dawn");
    driver->Tap("Content/Level/Open");
    driver->Wait(0.2f);
    driver->SavePicture(testing::TempDir() + "founding_levels.png");
    driver->Tap("Level 20+");
    driver->Wait(0.2f);
    EXPECT_TRUE(driver->Sees("Level 20+")) << "the button shows the chosen level";
    // Opens the banner again from the details, so the crown must be added to the earlier choices
    // and not replace them.
    driver->Tap("Content/EditBanner");
    WaitFor("GuildBannerEdit");
    driver->Tap("GuildBannerEdit/Content/Sheet/Tabs/Cloth/Crown");
    driver->Tap(driver->Find("GuildBannerEdit/Content/Sheet/Choices/Content").Child(5));
    driver->Tap("GuildBannerEdit/Content/Sheet/Next");
    driver->Wait(0.6f);
    Check("GuildCreate", "details");
    EXPECT_TRUE(driver->Sees("You will leave your guild and can't return for a week."))
        << "the warning is shown before the guild is founded";

    // The existing guild is called "Iron Foxes", so the server has to ignore case when it compares
    // names. The refusal keeps the details open for another attempt.
    Replace("GuildCreate/Content/Name", "iron foxes");
    driver->Tap("GuildCreate/Content/Next");
    WaitFor("Another guild has this name.");
    driver->Wait(3);
    Replace("GuildCreate/Content/Name", "Owls of Dawn");
    driver->Tap("GuildCreate/Content/Next");
    // Both conditions are needed: the new id alone doesn't mean that the guild's data can be found
    // yet, and the lines below dereference it.
    Until([] { return MyGuildId() != NIGHT_OWLS && FindGuild(MyGuildId()); });
    EXPECT_EQ(GuildNameOf(MyGuildId()), "Owls of Dawn");
    EXPECT_EQ(ValueOf(FindGuild(MyGuildId())->reqLevel), 20);
    EXPECT_EQ(BannerOf(MyGuildId()), (Ids{4, 3, 5, 2, 0, 0}));
}

TEST_F(FoundingTest, GoingBackKeepsBannerAndNameUntilTheNextFounding) {
    // Describes the visible banner by the names of its sprites, so that two looks can be compared
    // as texts.
    const auto emblem = [this] {
        std::string pictures;
        for (const auto* const image :
             driver->Find("Panels/GuildBannerCreate").GetAllInChildren<engine::Image>())
            if (image->GetSprite()) pictures += image->GetSprite()->name + " ";
        return pictures;
    };
    PanelsManager::Show(PanelType::GuildBannerCreate);
    WaitFor("GuildBannerCreate");
    TapChoice(5);
    const std::string wanted = emblem();
    TapChoice(4);
    // Without a visible difference between choices 4 and 5, the comparison after going back would
    // prove nothing.
    ASSERT_NE(emblem(), wanted);
    driver->Tap("Sheet/Next");
    WaitFor("GuildCreate");
    driver->Tap("GuildCreate/Content/Name");
    driver->Type("Owls of Dawn");
    driver->Tap("Content/EditBanner");
    WaitFor("GuildBannerEdit");
    // Changes the icon back to 5 in the edit panel. The creation panel has to show this choice
    // when the player returns to it, and not the 4 that was chosen there.
    driver->Tap(driver->Find("GuildBannerEdit/Content/Sheet/Choices/Content").Child(5));
    driver->Tap("GuildBannerEdit/Content/Sheet/Next");
    driver->Wait(0.6f);
    driver->PressBack();
    driver->Wait(0.6f);
    EXPECT_EQ(emblem(), wanted);
    driver->Tap("Sheet/Next");
    WaitFor("GuildCreate");
    const auto& name = driver->Find<engine::InputField>("GuildCreate/Content/Name");
    EXPECT_EQ(name.Text(), "Owls of Dawn");
    EXPECT_TRUE(driver->Find<framework::VorlithButton>("GuildCreate/Content/Next").IsInteractable());
    // The first step back leaves the details and the second one the banner panel, which ends this
    // founding. The next one has to start with an empty name.
    for (int i = 0; i < 2; ++i) {
        driver->PressBack();
        driver->Wait(0.6f);
    }
    PanelsManager::Show(PanelType::GuildBannerCreate);
    WaitFor("GuildBannerCreate");
    driver->Tap("Sheet/Next");
    WaitFor("GuildCreate");
    // `name` still refers to the field found before the panels were closed, so the test relies on
    // the details panel being kept and shown again.
    EXPECT_EQ(name.Text(), "");
}

class GuildMasterTest : public FoundingTest {
protected:
    GuildMasterTest() : FoundingTest(MIRA) {}

    // Opens the edit panel with a copy of the current look and chooses icon 7. Nothing is saved
    // until the caller taps Next.
    void EditBanner() {
        auto look = std::make_shared<PredefinedGuildBannerLook>(FindGuild(NIGHT_OWLS)->banner.get());
        PanelsManager::Show(PanelType::GuildBannerEdit, GuildBannerEditPanelConfig{.bannerLook = look});
        WaitFor("GuildBannerEdit");
        driver->Tap("Tabs/Icon");
        TapChoice(7);
    }
    /// Returns the picture of the player's guild banner on the home screen.
    const engine::SpritePtr& BannerAtHome() {
        return driver->Find("Panels/Main")
            .GetInChildren<GuildBanner>()
            ->Owner()
            .Get<engine::Image>()
            ->GetSprite();
    }
    // Returns the banner as the client's model has it, in the same order of ids as `BannerOf`, so
    // that both can be compared.
    static Ids KnownBanner() { return looks::GetRawData(FindGuild(NIGHT_OWLS)->banner.get()); }
};

TEST_F(GuildMasterTest, NewBannerAppearsAtOnceAndIsUndoneIfRefused) {
    const Ids former = KnownBanner();
    Ids changed = former;
    // The icon is the first id, and `EditBanner` chooses number 7.
    changed[0] = 7;
    // The home screen shows a placeholder at first. Taking that as the former picture would make
    // the comparisons below meaningless.
    Until([this] { return BannerAtHome()->name != "banner/unknown"; });
    // A copy of the pointer, because `BannerAtHome` returns a reference that would follow the
    // image to its next sprite.
    const engine::SpritePtr formerPicture = BannerAtHome();
    EditBanner();
    driver->Tap("GuildBannerEdit/Back");
    driver->Wait(0.6f);
    EXPECT_EQ(KnownBanner(), former) << "going back doesn't save the banner";

    // Going back has to change nothing, a refusal has to undo the change, and only the third
    // attempt, without the override, may last.
    server.OverrideResponse("logged/guild/setbanner", {.error = "Not today."});
    EditBanner();
    driver->Tap("Sheet/Next");
    WaitFor("Not today.");
    EXPECT_EQ(KnownBanner(), former);
    Until([&] { return BannerAtHome() == formerPicture; });

    EditBanner();
    driver->Tap("Sheet/Next");
    EXPECT_EQ(KnownBanner(), changed) << "the banner changes before the server has answered";
    Until([&] { return BannerOf(NIGHT_OWLS) == changed; });
    // Waits beyond the server's change, so that a late update which brings back the former banner
    // would be noticed.
    driver->Wait(0.5f);
    EXPECT_EQ(KnownBanner(), changed);
    Until([&] { return BannerAtHome() != formerPicture; });
    // The looks service is a separate source from the guild's own data, and it has to know the new
    // banner as well.
    EXPECT_EQ(looks::GetRawData(&*std::make_unique<PredefinedGuildBannerLook>(
                  GameServices::GetService<GuildBannerLooks>()->GetBanner(NIGHT_OWLS))),
              changed);
}

TEST_F(GuildMasterTest, EditPanelStaysOpenIfTheChangeIsRefused) {
    PanelsManager::Show(PanelType::GuildEdit, GuildCreatePanelConfig{.isEditMode = true});
    WaitFor("GuildEdit");
    Check("GuildEdit", "edit");
    // The warning belongs to founding, where the player leaves a guild. Editing one's own guild
    // must not show it.
    EXPECT_FALSE(driver->Sees("You will leave your guild and can't return for a week."));
    // This name belongs to another guild, so the first attempt is refused. The second one changes
    // the name and the kind together.
    Replace("GuildEdit/Content/Name", "Iron Foxes");
    driver->Tap("Content/Next");
    WaitFor("Another guild has this name.");
    EXPECT_TRUE(driver->Sees("GuildEdit")) << "the panel stays open";
    driver->Wait(3);
    Replace("GuildEdit/Content/Name", "Day Owls");
    driver->Tap("Content/Kind/Open");
    driver->Wait(0.2f);
    driver->Tap("Must apply");
    driver->Tap("Content/Next");
    Until([this] { return !driver->Sees("GuildEdit"); });
    // Looked up only after the panel has closed, which is the sign that the change was accepted.
    const auto guild = FindGuild(NIGHT_OWLS);
    EXPECT_EQ(NameOf(guild.get()), "Day Owls");
    EXPECT_EQ(guild->GuildType(), game::model::GuildType::Close);
    EXPECT_EQ(ValueOf(guild->reqLevel), 5) << "the required level hasn't changed";
}

}  // namespace
}  // namespace client
