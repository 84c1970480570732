#pragma once

#include <regex>

#include "client/core/BattlePanelConfig.h"
#include "client/core/BattlePreviewConfigs.h"
#include "client/core/BossEventConfigs.h"
#include "client/core/GuildPanelConfigs.h"
#include "client/core/HeroPanelConfigs.h"
#include "engine/canvas/Label.h"
#include "framework/assets/AssetsLoader.h"
#include "tests/client/PlayerAtHome.h"

namespace client {

/// Reads the texts on the main screens, so that tests can compare them after different events, such as a
/// reload and a restart.
class ScreenReader : public PlayerAtHome {
protected:
    using PlayerAtHome::PlayerAtHome;
    using Texts = std::multiset<std::string>;
    static constexpr std::int64_t OWN_GUILD = 11, ENEMY = 12, MATE = 1002;

    /// Waits longer than `Settle`: also until all pictures are loaded, and until the roll multiplier's
    /// tooltip has closed, which takes three seconds.
    void UntilReadable(Where where = Where::current()) {
        constexpr int QUIET_STEPS = 12;
        const auto isQuiet = [this] {
            return !IsBusy() && !GameServices::GetService<framework::AssetsLoader>()->IsLoading();
        };
        for (int quiet = 0; quiet < QUIET_STEPS; ++quiet) {
            if (!isQuiet()) quiet = 0;
            // Use short frames, because the game gives up on late responses after some seconds of its own
            // time.
            Until(isQuiet, 0.01f, where, "the game to come to rest");
            driver->Step(1, 0.3f);
        }
    }
    /// Opens the screens one after another and returns the path and text of each active label. Times are
    /// replaced with "#", because they change while the screens are read.
    Texts ReadScreens() {
        static const std::regex TIME(R"((\d+[dhms]\b ?)+|\d+:\d\d|\d+ \w+ ago|just now)");
        // The ids of the guild's latest battle and of the latest boss event, without those that haven't begun
        // yet.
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
            UntilReadable();
            const engine::Node& panel = PanelsManager::GetShowedPanel<GamePanel>(type)->Owner();
            for (const engine::Label* const label : panel.GetAllInChildren<engine::Label>())
                texts.insert(label->Owner().Path() + ": " + std::regex_replace(label->Text(), TIME, "#"));
        }
        return texts;
    }
    static void ExpectSame(const Texts& shown, const Texts& expected) {
        std::vector<std::string> wrong;
        std::vector<std::string> missing;
        std::ranges::set_difference(shown, expected, std::back_inserter(wrong));
        std::ranges::set_difference(expected, shown, std::back_inserter(missing));
        EXPECT_EQ(wrong, missing);
    }
};

}  // namespace client
