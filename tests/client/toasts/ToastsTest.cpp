/*
 * Runs the game against a simulated server and checks which toasts appear, in what order and for
 * how long. A typical test changes the server's world through `SendUpdate` or `WinLines`, waits
 * with `Until` for the client to react, then polls `Toast()` while it steps frames. A toast stays
 * for about four seconds, and several waits and frame counts below are chosen to outlast that.
 * Each test gets a newly started game, but steps within one test build on each other, since every
 * won line moves the battle on.
 */
#include "client/core/GuildLookup.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "engine/canvas/Label.h"
#include "framework/ui/TutorialManager.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Gifts.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/driver/Flaws.h"

namespace client {
namespace {

using server::Json;
using server::Nested;

constexpr std::int64_t GUILD = 11;
constexpr std::int64_t MATE = 1002;
constexpr std::int64_t FOE = 1102;

class ToastsTest : public GameOnDevice {
protected:
    ToastsTest() {
        Start();
        Until([this] { return driver->Sees("TopBar"); });
        driver->Wait(1);
    }

    /// Sends an update to the player immediately.
    void SendUpdate(const Json& update) {
        // The player is dereferenced unchecked, so WREN must exist in the server's world.
        server.With([&](server::World& world) { world.Change(*world.FindPlayer(WREN), update); });
    }
    // The gift expires one day after its timestamp: 1000 gives an `expts` of 87400.
    static Json GiftOf(std::int64_t sender, int type, int amount, std::int64_t timestamp) {
        return Json::Object({{"sender", sender},
                             {"layout", 1},
                             {"type", type},
                             {"cnt", amount},
                             {"ts", timestamp},
                             {"expts", timestamp + 86400}});
    }
    // `Nested` wraps the name in its path, so FOE's update is {"pinfo": {"1102": {"name": ...}}}.
    void Rename(std::int64_t person, const std::string& name) {
        SendUpdate(Json::Object({{"pinfo", Nested({std::to_string(person), "name"}, name)}}));
    }
    /// For each fighter in turn, adds enough points to win the current line, and ends that line.
    void WinLines(const std::vector<std::int64_t>& fighters) {
        server.With([&](server::World& world) {
            for (const std::int64_t fighter : fighters) {
                // Looked up again for each fighter, because "lineend" moves the battle to its next
                // line. From a fresh start, {MATE, FOE} wins line III for MATE and line IV for
                // FOE.
                const auto [battle, line] = world.CurrentLine(GUILD);
                world.AddScore(battle, line, fighter, 1'000'000);
                world.Happen("lineend", *world.FindPlayer(WREN));
            }
        });
    }
    /// Returns the kind of toast on screen, or an empty string.
    std::string Toast() {
        // Each name is also that of a node below "Strip", so tests can build paths from the
        // result. If two were visible, the earlier in this list would win.
        for (const char* const name : {"Gift", "Gold", "GoldProtection", "Shield", "Battle"})
            if (driver->Sees("Strip/" + std::string(name))) return name;
        return "";
    }
};

// The expected order is newest first: 903 gives Shield, 902 Gold and 901 Gift. Gift 904 has an
// amount of 0 and gives none.
TEST_F(ToastsTest, ToastsOfOneUpdateAppearOneAfterAnother) {
    Rename(FOE, "Maximiliane Winterfe");
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    SendUpdate(Json::Object({{"gifts", Json::Object({{"901", GiftOf(MATE, 2, 5, now + 1)},
                                                     {"902", GiftOf(FOE, 7, 40, now + 2)},
                                                     {"903", GiftOf(FOE, 8, 1, now + 3)},
                                                     {"904", GiftOf(MATE, 1, 0, now + 4)}})}}));
    Until([this] { return Toast() != ""; });
    for (const char* const kind : {"Shield", "Gold", "Gift"}) {
        EXPECT_EQ(Toast(), kind);
        int frames = 0;
        // Counts the frames for which this toast stays. The picture and layout checks run once, at
        // frame 90, about 1.5 seconds in; a toast that left earlier would skip them but fail the
        // duration check below.
        for (; Toast() == kind; driver->Step()) {
            if (++frames != 90) continue;
            driver->SavePicture(testing::TempDir() + "toast-" + kind + ".png");
            EXPECT_EQ(engine::FindFlaws(driver->Find("Toasts")), std::vector<std::string>());
            const engine::Rect toast = driver->Find("Strip/" + std::string(kind)).WorldBounds();
            EXPECT_FALSE(toast.Overlaps(driver->Find("TopBar/Bar").WorldBounds()));
        }
        // At 60 frames per second this accepts 231 to 249 frames.
        EXPECT_NEAR(static_cast<float>(frames) * engine::Driver::FRAME_SECONDS, 4, 0.15f);
        // Leaves two frames for the next toast to take over, as the next pass expects it at once.
        driver->Step(2);
    }
    EXPECT_EQ(Toast(), "") << "an empty gift gets no toast";
}

TEST_F(ToastsTest, LongNamesDoNotPushOutTheMessage) {
    std::int64_t time = GameServices::GetCurrentTimestamp();
    // One name has no place to break a line, the other has eight line breaks.
    for (const std::string& name : {std::string(10'000, 'W'), std::string("a\nb\nc\nd\ne\nf\ng\nh\ni")}) {
        Rename(FOE, name);
        ++time;
        // The time serves as id and timestamp, so each pass sends a new, later gift.
        SendUpdate(Nested({"gifts", std::to_string(time)}, GiftOf(FOE, 7, 40, time)));
        Until([this] { return Toast() == "Gold"; });
        auto& label = driver->Find<engine::Label>("Gold/Label");
        EXPECT_EQ(label.GetLayout().Lines().size(), 2u);
        EXPECT_LE(label.RenderedSize().x, label.Owner().Size().x + 1);
        // The second name has 17 characters, line breaks included. In a text that starts with it,
        // they take up indexes 0 to 16, so the last line must begin after 16.
        EXPECT_GT(label.GetLayout().Lines().back().firstCharacter, 16) << "the name is on the first line";
        // Outlasts the toast; otherwise the next pass would find the old one and read its label.
        driver->Wait(4.5f);
    }
}

TEST_F(ToastsTest, ToastNamesTheWinnerOfALine) {
    driver->Get<engine::Display>().Resize(1080, 2340);
    GameServices::LocalData()->preferredLanguage.Set("de");
    // The order of the rows matters: the first win ends line III, so the second ends line IV.
    const struct {
        std::int64_t fighter;
        const char* guild;
        const char* text;
    } lines[] = {{MATE, "Night Owls", "Linie III gewonnen"}, {FOE, "Iron Foxes", "Linie IV gewonnen"}};
    for (const auto& [fighter, guild, text] : lines) {
        WinLines({fighter});
        Until([this] { return Toast() == "Battle"; });
        driver->Wait(1.5f);
        EXPECT_EQ(driver->Text("Battle/Guild"), guild);
        EXPECT_EQ(driver->Text("Battle/Label"), text);
        driver->SavePicture(testing::TempDir() + "toast-" + guild + ".png");
        EXPECT_EQ(engine::FindFlaws(driver->Find("Toasts")), std::vector<std::string>());
        // Together with the 1.5 seconds above this makes 4.5, so the toast must be gone and no
        // other may follow.
        driver->Wait(3);
        EXPECT_EQ(Toast(), "");
    }
}

TEST_F(ToastsTest, OnlyTheLastLineWonDuringAPauseIsAnnounced) {
    driver->GetEngine().NotifyPause(true);
    driver->Step();
    // Both lines end before the game resumes. Line III goes to MATE and line IV to FOE, and the
    // first Battle toast seen must already be about line IV.
    WinLines({MATE, FOE});
    driver->GetEngine().NotifyPause(false);
    Until([this] { return Toast() == "Battle"; });
    EXPECT_EQ(driver->Text("Battle/Guild"), "Iron Foxes");
    EXPECT_EQ(driver->Text("Battle/Label"), "won line IV");
}

// Queues several toasts, lets 20 hours pass while the first is on screen, and checks which of the
// others still appear.
TEST_F(ToastsTest, OutdatedToastsAreDroppedAfterAPause) {
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    SendUpdate(Json::Object({{"player", Json::Object({{"xpsafe", now + 3600}})},
                             {"gifts", Json::Object({{"901", GiftOf(FOE, 8, 1, now + 1)},
                                                     {"902", GiftOf(FOE, 9, 1, now + 2)},
                                                     {"903", GiftOf(MATE, 2, 5, now + 3)}})}}));
    WinLines({MATE});
    Until([this] { return Toast() == "Gift"; });
    // 72,000 seconds are well past `xpsafe`, which ends after 3600, but short of the gifts' own
    // expiry after 86,400. Toasts are thus dropped although their gifts are still valid.
    server.With([](server::World& world) { world.Advance(20 * 3600); });
    LeaveGameBriefly();
    UntilReloaded();
    // Starts with the toast already seen, so that it isn't added again if it is still visible, and
    // `back()` has an element to read.
    std::vector<std::string> toasts{"Gift"};
    // About 16.7 seconds, enough for four toasts in a row.
    for (int i = 0; i < 1000; ++i) {
        driver->Step();
        if (const std::string toast = Toast(); toast != "" && toast != toasts.back()) toasts.push_back(toast);
    }
    EXPECT_EQ(toasts, (std::vector<std::string>{"Gift", "Shield"}));
}

TEST_F(ToastsTest, OnlyTheLatestGiftsAreAnnouncedAfterAPause) {
    const struct {
        const char* name;
        bool isOneByOne;
        std::vector<std::string> toasts;
    } servers[] = {{"all at once", false, {"won line III", "+9", "+8"}},
                   {"one by one", true, {"won line IV", "+8", "+9"}}};
    // Fetched once and read after both reloads, so the gifts must stay at the same address.
    const auto& known = *GameServices::Data(&game::model::Root::gifts);
    for (const auto& [name, isOneByOne, expected] : servers) {
        SCOPED_TRACE(name);
        // Taken before the clock advances, so that the nine gifts are dated within the pause.
        const std::int64_t begin = GameServices::GetCurrentTimestamp();
        server.With([](server::World& world) { world.Advance(600); });
        WinLines({MATE});
        LeaveGameBriefly();
        UntilReloaded();
        Json gifts = Json::Object();
        for (int i = 1; i <= 9; ++i) {
            const Json gift = Nested({std::to_string(begin + i)}, GiftOf(MATE, 2, i, begin + i));
            server::Merge(gifts, gift);
            // When all are sent at once, passes 1 to 8 only collect gifts and pass 9 sends them
            // together. One by one, each pass sends its own gift and waits until the client has
            // it.
            if (!isOneByOne && i < 9) continue;
            SendUpdate(Nested({"gifts"}, isOneByOne ? gift : gifts));
            Until([&] { return known.Get(begin + i) != nullptr; });
        }
        std::vector<std::string> toasts;
        for (int i = 0; i < 900; ++i) {
            driver->Step();
            const std::string toast = Toast();
            if (toast == "") continue;
            const std::string line = driver->Text("Strip/" + toast + "/Label");
            // Keeps the amount of a gift: a label ending in " +9" gives "+9". Without " +",
            // `rfind` returns `npos`, adding 1 wraps to 0, and the whole text remains, such as
            // "won line III".
            const std::string text = line.substr(line.rfind(" +") + 1);
            if (toasts.empty() || toasts.back() != text) toasts.push_back(text);
        }
        EXPECT_EQ(toasts, expected);
        EXPECT_EQ(Toast(), "") << "after 15 seconds";
    }
}

// A tutorial that never counts as completed. Its steps are public so that the test can fill them
// in.
class Lesson final : public framework::Tutorial {
    std::int32_t Version() const override { return 1; }
    std::int32_t InitStep() const override { return 0; }
    std::string Type() const override { return "lesson"; }
    bool IsCompleted() const override { return false; }
    const std::vector<StepPtr>& Steps() const override { return steps; }

public:
    std::vector<StepPtr> steps;
};

TEST_F(ToastsTest, ToastsAreLeftOutDuringATutorial) {
    auto& tutorials = driver->Find<framework::TutorialManager>("Canvas");
    const auto step = std::make_shared<framework::TutorialStep>();
    step->onStart = [&] { tutorials.SetShouldWait(true); };
    const auto lesson = std::make_shared<Lesson>();
    lesson->steps = {step};
    tutorials.StartTutorial(lesson);
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    const auto& gifts = *GameServices::Data(&game::model::Root::gifts);
    SendUpdate(Nested({"gifts", "901"}, GiftOf(MATE, 2, 5, now + 1)));
    WinLines({MATE});
    // Makes sure that the gift has arrived, so that a missing toast isn't just a late update.
    Until([&] { return gifts.Get(901) != nullptr; });
    driver->Wait(1);
    EXPECT_EQ(Toast(), "");

    // A gift sent after the end of the tutorial must bring toasts back.
    tutorials.StopTutorial();
    SendUpdate(Nested({"gifts", "902"}, GiftOf(MATE, 2, 5, now + 2)));
    Until([this] { return Toast() == "Gift"; });
}

TEST_F(ToastsTest, NewPlaceInTheGuildIsShownAfterTheLevelUp) {
    // The guild's data must be there before the experience changes.
    Until([] { return FindMyGuildMaster() != nullptr; });
    Happen("xp", 41500);
    Until([this] { return driver->Sees("LevelUp"); });
    driver->Wait(2.5f);
    driver->Tap("Collect");
    const auto& panels = driver->Find<PanelsManager>("Canvas");
    // Reads the settings the panel was last opened with; they are null until then.
    const auto shown = [&] {
        return panels.GetLastSettings(PanelType::GuildRankingPositionChangedPanel).first;
    };
    Until([&] { return shown() != nullptr; });
    const auto& places = *framework::ConfigAs<GuildRankingPositionChangedPanelConfig>(shown().get());
    EXPECT_EQ(places.oldPosition, 15);
    EXPECT_EQ(places.newPosition, 6);
}

}  // namespace
}  // namespace client
