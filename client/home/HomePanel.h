#pragma once

#include "client/banners/GuildBanner.h"
#include "client/core/GamePanel.h"
#include "client/home/GuildBattle.h"
#include "client/home/HomeFighters.h"
#include "framework/core/Listens.h"
#include "framework/ui/DynamicProgressBar.h"
#include "framework/ui/GenericTimerBehaviour.h"

namespace game::model {
class BattleLog;
class Guilds;
class Player;
}  // namespace game::model

namespace client {

/// The first screen: how the guild's battle stands, and the way into it.
class HomePanel final
    : public GamePanel,
      public framework::Listens<game::model::BattleLog, game::model::Guilds, game::model::Player> {
public:
    static void Describe(engine::Descriptor<HomePanel>& d);

    PanelType Type() const override { return PanelType::Main; }
    void RequestRefreshedData() override { Refresh(); }
    /// To the line that is open.
    void EnterBattle();
    /// To the battle as a whole, also before it begins.
    void OpenBattle();

    void OnEvent(const game::model::BattleLog&) override { Refresh(); }
    void OnEvent(const game::model::Guilds&) override { Refresh(); }
    void OnEvent(const game::model::Player&) override { Refresh(); }

private:
    /// One of the two guilds, the player's own first.
    struct Side {
        static void Describe(engine::Descriptor<Side>& d);
        void ShowGuild(std::int64_t id) const;

        engine::Ref<GuildBanner> banner;
        engine::Ref<engine::Label> name;
        engine::Ref<engine::Label> score;
    };

    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void ShowBattle(const GuildBattle& battle);
    /// The login tells only the battle as a whole.
    void AskForLine(const GuildBattle& battle);
    void ShowScores(const game::model::TeamScores& scores);

    engine::Ref<framework::MultiSwitch> _hasBattle;
    engine::Ref<framework::TextSetter> _title;
    engine::Ref<framework::TextSetter> _note;
    Side _own;
    Side _other;
    /// The own share of the points.
    engine::Ref<framework::DynamicProgressBar> _share;
    engine::Ref<framework::GenericTimerBehaviour> _timer;
    engine::Ref<HomeFighters> _fighters;
    /// 1 while there is a line to fight on.
    engine::Ref<framework::MultiSwitch> _canFight;

    /// Battle and line that the server was last asked for.
    std::pair<std::int64_t, std::int32_t> _lastLine;
};

}  // namespace client
