/*
 * Tells the counters through events to hold back values of an update, and later to show them. A
 * `Hold` raises the delay events when it is created and the execute events when its values are
 * released, both with the number of the update. Copies of a `HeldValues` share their holds, so a
 * value released through one copy is released for all of them.
 */
#include "client/core/HeldValues.h"

#include <algorithm>
#include <iterator>

#include "client/core/GameServices.h"
#include "engine/core/Node.h"
#include "engine/render/View.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Root.h"

namespace client {

using game::model::RaiseEvent;

namespace {

void RaiseDelay(PlayerValue value, std::int32_t number, std::int64_t gems) {
    switch (value) {
        case PlayerValue::Energy:
            return RaiseEvent<EnergyUpdateDelay>(number);
        case PlayerValue::Xp:
            return RaiseEvent<XpUpdateDelay>(number);
        case PlayerValue::Shields:
            return RaiseEvent<ShieldsUpdateDelay>(number);
        // Only this event carries an amount, the number of gems that the screen presents.
        case PlayerValue::Gems:
            return RaiseEvent<GemsUpdateDelay>(number, gems);
        case PlayerValue::Level:
            return RaiseEvent<LevelUpdateDelay>(number);
        case PlayerValue::Score:
            // Needs no event: screens with a score hold back the points of a roll themselves.
            return;
    }
}

void RaiseExecute(PlayerValue value, std::int32_t number, std::optional<engine::Vec2> from) {
    // The events need a position in any case, so `NOWHERE` stands for a missing one. Energy and XP
    // are also told whether there was one.
    const engine::Vec2 start = from.value_or(DataUpdateExecute::NOWHERE);
    switch (value) {
        case PlayerValue::Energy:
            return RaiseEvent<EnergyUpdateExecute>(number, start, from.has_value());
        case PlayerValue::Xp:
            return RaiseEvent<XpUpdateExecute>(number, start, from.has_value());
        case PlayerValue::Shields:
            return RaiseEvent<ShieldsUpdateExecute>(number, start);
        case PlayerValue::Gems:
            return RaiseEvent<GemsUpdateExecute>(number, start);
        case PlayerValue::Level:
            return RaiseEvent<LevelUpdateExecute>(number, start);
        case PlayerValue::Score:
            return RaiseEvent<ScoreUpdateExecute>(number, start);
    }
}

}  // namespace

// The held values of a single update. It can't be copied, because the destructor of a second
// object would raise the execute events again.
class HeldValues::Hold {
public:
    Hold(std::int32_t number, Values which, std::int64_t gems) : _number(number), _values(which) {
        for (const PlayerValue value : _values) RaiseDelay(value, _number, gems);
    }
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;
    ~Hold() {
        for (const PlayerValue value : _values) RaiseExecute(value, _number, {});
    }

    void Release(Values which, std::optional<engine::Vec2> from) {
        // `std::erase` returns how many entries it removed, so a value that was never held or is
        // already released raises nothing. If gems and energy are held and gems are released
        // twice, there is one event for gems, and the destructor later raises the one for energy.
        for (const PlayerValue value : which)
            if (std::erase(_values, value) > 0) RaiseExecute(value, _number, from);
    }
    bool IsEmpty() const { return _values.empty(); }

private:
    const std::int32_t _number;
    std::vector<PlayerValue> _values;
};

HeldValues::HeldValues(std::int32_t updateNumber, Values which, std::int64_t gems) {
    if (updateNumber != 0) _holds.push_back(std::make_shared<Hold>(updateNumber, which, gems));
}

void HeldValues::FlyIn(Values which, engine::Vec2 from) {
    // The temporary object raises the delay and the execute events within this statement. Its
    // destructor then finds nothing left to release.
    if (const auto* const player = GameServices::Data(&game::model::Root::player))
        HeldValues(player->UpdateNumber(), which).Release(which, from);
}

std::function<void(bool success)> HeldValues::FlyInIfGiven(engine::Vec2 from) {
    return [from](bool success) {
        if (success) FlyIn(REWARDS, from);
    };
}

// Shares the holds instead of creating new ones, so no delay event is raised a second time.
void HeldValues::Add(const HeldValues& other) {
    std::ranges::copy(other._holds, std::back_inserter(_holds));
}

// Can be const because it changes the shared holds, not the list of them.
void HeldValues::Release(Values which, std::optional<engine::Vec2> from) const {
    for (const auto& hold : _holds) hold->Release(which, from);
}

void HeldValues::Release(Values which, const engine::Node& from) const {
    Release(which, engine::View::Main().ToScreen(from.WorldPosition()));
}

HeldValues::operator bool() const {
    // Released holds stay in the list, so its size says nothing. An empty list counts as holding
    // nothing.
    return !std::ranges::all_of(_holds, &Hold::IsEmpty);
}

}  // namespace client
