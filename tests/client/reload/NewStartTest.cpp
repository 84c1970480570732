#include <regex>

#include "client/core/BattlePanelConfig.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HeroPanelConfigs.h"
#include "engine/canvas/Label.h"
#include "framework/assets/AssetsLoader.h"
#include "game/model/GameSettings.h"
#include "tests/client/PlayerAtHome.h"

namespace client {
namespace {

struct Nap {
    /// Chooses the server's habit.
    std::uint32_t seed;
    std::int64_t seconds;
};

/// A new start asks for everything again, so what the screens say then is true.
class NewStartTest : public PlayerAtHome, public testing::WithParamInterface<Nap> {
protected:
    using Texts = std::multiset<std::string>;
    static constexpr std::int64_t OWN_GUILD = 11, ENEMY = 12, MATE = 1002;

    // Here nothing happens by itself.
    NewStartTest()
        : PlayerAtHome({.seed = 3, .now = 1'800'000'000, .files = DELIVERY_FOLDER "/server", .guest = WREN},
                       GetParam().seed) {}

    std::size_t Sent(const char* task) const { return SentRequests(server, task).size(); }
    void StartAtHome() {
        // The lists that a login has left out are asked for after this. Until then news tell parts of them.
        const char* const NEXT = "logged/battle/getbattlesinfo";
        const std::size_t sent = Sent(NEXT);
        server.React(NEXT, {.isHeld = true});
        Start();
        Until([&] { return Sent(NEXT) > sent; });
        server.With([](server::World& world) {
            world.ChangeMember(OWN_GUILD, MATE, server::Json::Object({{"lts", world.Now()}}));
            const std::string message(server::At(world.Common(), {"chat"}).Members().back().name);
            world.Change(server::Nested({"chat", message, "pin"}, 0), server::World::GuildMates(OWN_GUILD));
        });
        server.Behave();
        // The server's clock stands still, the game's doesn't: nobody leaves while the screens are read.
        GameServices::GetService<game::model::GameSettings>()->onlineLastTimestampDelaySec = 300;
        EnterHome();
        AnswerAll();
    }
    /// Until all answers and looks are there and what moves has arrived. Tips go after three seconds.
    void Settle() {
        constexpr int QUIET_STEPS = 12;
        for (int quiet = 0; quiet < QUIET_STEPS; ++quiet) {
            const bool isBusy = GameServices::Gameplay()->RequestsInProgressCount() > 0 ||
                                server.IsTelling() || IsShown(PanelType::Loading) ||
                                GameServices::GetService<PanelsManager>()->IsLoadingPanel() ||
                                GameServices::GetService<framework::AssetsLoader>()->IsLoading();
            if (isBusy) quiet = 0;
            // By its own time the game gives up on late answers.
            driver->Step(1, isBusy ? 0.01f : 0.3f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    /// Each label with its text. What counts down or up has no number.
    Texts ReadScreens() {
        static const std::regex TIME(R"((\d+[dhms]\b ?)+|\d+:\d\d|\d+ \w+ ago|just now)");
        // The latest that have begun.
        std::int64_t battle = 0;
        std::int64_t boss = 0;
        server.With([&](const server::World& world) {
            for (const auto& [id, fight] : server::At(world.Common(), {"battle_log"}).Members()) {
                if (server::Value(fight, "livets") > world.Now()) continue;
                if (server::IsBossEvent(fight)) boss = std::max(boss, server::Number(id));
                if (server::HasGuild(fight, OWN_GUILD)) battle = std::max(battle, server::Number(id));
            }
        });
        using framework::MakeConfig;
        const std::pair<PanelType, PanelsManager::Config> SCREENS[] = {
            {PanelType::Main, {}},
            {PanelType::GuildChat, {}},
            {PanelType::GuildApplications, {}},
            {PanelType::Guild, MakeConfig(GuildPanelConfig{OWN_GUILD})},
            {PanelType::GuildPreview, MakeConfig(GuildPreviewPanelConfig{ENEMY})},
            {PanelType::GuildSearch, {}},
            {PanelType::BattlePreview, MakeConfig(BattlePreviewPanelConfig{battle})},
            {PanelType::Battle, MakeConfig(BattlePanelConfig{battle, 2})},
            {PanelType::BossEvent, MakeConfig(BossEventPanelConfig{boss})},
            {PanelType::BossEventRanking, MakeConfig(BossEventRankingPanelConfig{boss})},
            {PanelType::SeasonPanel, {}},
            {PanelType::SeasonBattles, {}},
            {PanelType::SeasonPassPanel, {}},
            {PanelType::Shop, {}},
            {PanelType::Hero, {}},
            {PanelType::HeroHistory, MakeConfig(HeroHistoryPanelConfig{MATE})},
            {PanelType::Gifts, {}}};
        Texts texts;
        for (const auto& [type, config] : SCREENS) {
            PanelsManager::ShowWhenReady(type, config);
            Settle();
            const engine::Node& panel = PanelsManager::GetShowedPanel<GamePanel>(type)->Owner();
            for (const engine::Label* const label : panel.GetAllInChildren<engine::Label>())
                texts.insert(label->Owner().Path() + ": " + std::regex_replace(label->Text(), TIME, "#"));
        }
        return texts;
    }
    /// The phone is put away. Meanwhile others play, and the guild says more than a login tells.
    void Sleep(std::int64_t seconds) {
        const std::size_t logins = Sent("logged/player/init");
        driver->GetEngine().NotifyPause(true);
        driver->Step();
        LetOthersPlay();
        server.With([=](server::World& world) {
            for (std::size_t i = 0; i < 120; ++i)
                world.AddChat(MATE, "Line " + std::to_string(1000 * logins + i), 0, 0, 0);
            world.Advance(seconds);
        });
        driver->GetEngine().NotifyPause(false);
        driver->Step(1, static_cast<float>(seconds));
        Until([&] { return Sent("logged/player/init") > logins; });
    }
    void LetOthersPlay() {
        server.With([](server::World& world) {
            for (const char* const what : {"roll", "hunt", "gift", "join", "leave", "levelup", "apply"})
                world.Happen(what, *world.FindPlayer(WREN), 1);
        });
    }
};

TEST_P(NewStartTest, AfterANapAllScreensSayWhatANewStartSays) {
    StartAtHome();
    // What has been seen isn't announced again.
    ReadScreens();

    PanelsManager::Show(PanelType::Hero);
    Settle();
    // The second time before the rest of the chat is there.
    const std::size_t sent = Sent("logged/guild/getchat");
    server.React("logged/guild/getchat", {.isHeld = true});
    Sleep(0);
    Until([&] { return Sent("logged/guild/getchat") > sent; });
    Sleep(GetParam().seconds);
    server.Behave();
    Settle();
    PanelsManager::Show(PanelType::Main);
    AnswerAll();
    // No longer new when the game starts.
    for (const PanelType panel : {PanelType::GuildChat, PanelType::Gifts}) {
        PanelsManager::Show(panel);
        Settle();
    }
    LetOthersPlay();
    // Its answer comes after the news.
    GameServices::Gameplay()->serverActions.CheckLatestVersion({});

    const Texts said = ReadScreens();
    StartAtHome();
    const Texts truth = ReadScreens();
    std::vector<std::string> wrong;
    std::vector<std::string> missing;
    std::ranges::set_difference(said, truth, std::back_inserter(wrong));
    std::ranges::set_difference(truth, said, std::back_inserter(missing));
    EXPECT_EQ(wrong, missing);
}

INSTANTIATE_TEST_SUITE_P(Nap, NewStartTest,
                         testing::Values(Nap{2, 0}, Nap{3, 30 * 3600}, Nap{4, 14 * 24 * 3600}),
                         [](const auto& nap) { return std::to_string(nap.param.seconds / 3600) + "Hours"; });

}  // namespace
}  // namespace client
