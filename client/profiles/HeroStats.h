#pragma once

#include <array>

#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/PlayersHistory.h"

namespace client {

/// The six numbers that say what a player has won: in one season, or in all of them.
class HeroStats final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroStats>& d);

    void Setup(const game::model::PlayerHistoryStats* entry);
    /// Together. Null when nobody has told it yet.
    void Setup(const game::model::PlayerHistory* history);

private:
    /// 1 on the switch stands for more than nothing.
    struct Stat {
        static void Describe(engine::Descriptor<Stat>& d) { d.RequiredFields<&Stat::text, &Stat::isWon>(); }

        engine::Ref<framework::TextSetter> text;
        engine::Ref<framework::MultiSwitch> isWon;
    };
    using Values = std::array<std::int32_t, 6>;

    static void Add(Values& sum, const game::model::PlayerHistoryStats& entry);
    /// Null leaves them empty.
    void Show(const Values* values);

    Stat _wonLines;
    Stat _wonBattles;
    Stat _seasons;
    Stat _bosses;
    Stat _tanks;
    Stat _playerTrophies;
};

}  // namespace client
