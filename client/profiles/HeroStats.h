#pragma once

#include <array>

#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/PlayersHistory.h"

namespace client {

/// Six numbers that show a player's successes, either for one guild in one season or in total.
class HeroStats final : public engine::Component {
public:
    static void Describe(engine::Descriptor<HeroStats>& d);

    void Setup(const game::model::PlayerHistoryStats* entry);
    /// Shows the totals of all seasons. `history` is null if it hasn't been loaded.
    void Setup(const game::model::PlayerHistory* history);

private:
    /// One of the numbers. `isWon` is 1 if the number is above 0.
    struct Stat {
        static void Describe(engine::Descriptor<Stat>& d) { d.RequiredFields<&Stat::text, &Stat::isWon>(); }

        engine::Ref<framework::TextSetter> text;
        engine::Ref<framework::MultiSwitch> isWon;
    };
    using Values = std::array<std::int32_t, 6>;

    static void Add(Values& sum, const game::model::PlayerHistoryStats& entry);
    /// Null clears the numbers.
    void Show(const Values* values);

    Stat _wonLines;
    Stat _wonBattles;
    Stat _seasons;
    Stat _bosses;
    Stat _tanks;
    Stat _playerTrophies;
};

}  // namespace client
