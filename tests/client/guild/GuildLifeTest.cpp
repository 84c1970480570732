#include "client/core/PanelsManager.h"
#include "client/guild/members/GuildApplicationSlot.h"
#include "client/guild/members/GuildMemberSlot.h"
#include "game/localdata/LocalDataManager.h"
#include "tests/client/GameOnDevice.h"

namespace client {
namespace {

class GuildLifeTest : public GameOnDevice {
protected:
    static constexpr std::int64_t MIRA = 1002, CHLOE = 1005, BEATRIZ = 1006, HAZEL = 1501, PETRA = 1503;
    static constexpr std::int64_t NIGHT_OWLS = 11, KETTLE_BRIGADE = 18;

    GuildLifeTest() {
        Start();
        EnterHome();
    }

    void Become(int rank) {
        server.With([rank](server::World& world) { world.Happen("promote", *world.FindPlayer(WREN), rank); });
    }
    void OpenGuild() {
        driver->Tap("BottomMenu/Guild");
        WaitFor("Panels/Guild");
    }
    void WaitFor(const std::string& target) {
        Until([&] { return driver->Sees(target); });
        driver->Wait(0.5f);
    }
    void TapWhenThere(const std::string& target) {
        WaitFor(target);
        driver->Tap(target);
    }

    static std::string NameOn(const GuildMemberSlot& slot) {
        return slot.Owner().Find("Name")->Get<engine::Label>()->Text();
    }
    engine::Node* FindRow(const std::string& name) {
        for (auto* const slot : driver->Find("Panels/Guild").GetAllInChildren<GuildMemberSlot>())
            if (NameOn(*slot).ends_with(". " + name)) return &slot->Owner();
        return nullptr;
    }
    /// Each news of the guild closes the menu again.
    void Decide(const std::string& name, const std::string& decision) {
        const auto isOffered = [&] {
            engine::Node* const row = FindRow(name);
            if (!row) return false;
            if (row->Find("Menu/" + decision)->IsActive()) return true;
            if (row->Find("Manage/Open")->IsActive()) driver->Tap(*row->Find("Manage/Open"));
            driver->Wait(0.2f);
            return false;
        };
        Until(isOffered);
        driver->Tap(*FindRow(name)->Find("Menu/" + decision));
        TapWhenThere("Confirm/Window/Content/Buttons/Yes");
        driver->Wait(0.5f);
    }

    /// What the server has written down about a member: "gm" or "deputy".
    bool Has(const char* role, std::int64_t member) {
        bool has = false;
        server.With([&](server::World& world) {
            has = server::Number(server::At(world.Common(), {"guilds", std::to_string(NIGHT_OWLS), "members",
                                                             std::to_string(member), role})) == 1;
        });
        return has;
    }
    std::int64_t GuildOf(std::int64_t person) {
        std::int64_t guild = 0;
        server.With([&](server::World& world) {
            guild = server::Number(server::At(world.Profile(person), {"guild"}));
        });
        return guild;
    }
};

TEST_F(GuildLifeTest, AGuildMasterTakesInPromotesAndThrowsOutThenHandsOverAndLeaves) {
    Become(2);
    OpenGuild();
    // The tour comes by itself, once.
    for (const char* const step : {"Texts/Lead", "Texts/Members", "Texts/Move"}) {
        WaitFor(step);
        driver->Tap("GuildMasterTips/Tap");
    }
    driver->Wait(0.5f);
    EXPECT_TRUE(GameServices::LocalData()->seenGuildMasterTips.Get());

    driver->Tap("Ways/Lead");
    TapWhenThere("Lead/Applications");
    WaitFor("GuildApplications");
    driver->Tap(*driver->FindAll("Application/Accept").at(0));
    Until([this] { return GuildOf(HAZEL) == NIGHT_OWLS; });
    const auto isListUpdated = [this] {
        auto& panel = driver->Find("Panels/GuildApplications");
        return panel.GetAllInChildren<GuildApplicationSlot>(true).size() == 1;
    };
    Until(isListUpdated);
    driver->Tap("Application/Reject");
    WaitFor("Nobody is waiting at the door.");
    EXPECT_EQ(GuildOf(PETRA), 0);
    driver->Tap("GuildApplications/Window/Close");
    driver->Wait(0.5f);
    driver->Tap("Ways/Lead");

    Decide("Chloé", "OfMember/Promote");
    Until([this] { return Has("deputy", CHLOE); });
    Decide("Chloé", "OfDeputy/Demote");
    Until([this] { return !Has("deputy", CHLOE); });
    Decide("Beatriz", "OfMember/Kick");
    Until([this] { return GuildOf(BEATRIZ) == 0; });
    EXPECT_FALSE(FindRow("Beatriz"));

    Decide("Mira", "OfMember/HandOver");
    Until([this] { return Has("gm", MIRA) && !Has("gm", WREN); });
    Until([this] { return !driver->Sees("Ways/Lead"); });

    driver->Tap("Ways/Move");
    WaitFor("Kettle Brigade");
    driver->Tap(*driver->FindAll("Guilds/Guild/Numbers/Ways/In/Join").at(1));
    TapWhenThere("Answer/Join");
    Until([this] { return GuildOf(WREN) == KETTLE_BRIGADE; });
    WaitFor("PlayerName");
    OpenGuild();
    WaitFor("Kettle Brigade");
}

TEST_F(GuildLifeTest, EachRankSeesWhatItMayUse) {
    constexpr struct {
        int rank;
        bool leads;
        bool changesGuild;
        bool decidesAboutMembers;
        bool decidesAboutDeputies;
    } CASES[] = {{0, false, false, false, false}, {1, true, false, true, false}, {2, true, true, true, true}};
    GameServices::LocalData()->seenGuildMasterTips.Set(true);
    for (const auto& [rank, leads, changesGuild, members, deputies] : CASES) {
        SCOPED_TRACE(rank);
        Become(rank);
        OpenGuild();
        // The news of the rank may come later than the page.
        Until([&] {
            return driver->Sees("Ways/Lead") == leads &&
                   FindRow("Alex")->Find("Manage")->IsActive() == deputies;
        });
        if (leads) {
            driver->Tap("Ways/Lead");
            WaitFor("Lead/Applications");
            EXPECT_EQ(driver->Find("Content/Lead").Find("Changes")->IsActiveSelf(), changesGuild);
            driver->Tap("Ways/Lead");
        }
        EXPECT_EQ(FindRow("Chloé")->Find("Manage")->IsActive(), members);
        EXPECT_FALSE(FindRow("Wren")->Find("Manage")->IsActive());
        driver->Tap("BottomMenu/Home");
        WaitFor("PlayerName");
    }
}

}  // namespace
}  // namespace client
