#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Math.h"
#include "framework/core/IEventData.h"

/// How the screen that presents a change of the player's values holds it back in the top bar, under the
/// number of the update that brought it, and then releases it. Screens use HeldValues for it, which forgets
/// none.
namespace client {

struct DataUpdateDelayEventData : framework::IEventData {
    explicit DataUpdateDelayEventData(std::int32_t number) : updateNumber(number) {}

    std::string ToString() const override {
        return IEventData::ToString() + " UpdateNumber: " + std::to_string(updateNumber);
    }

    const std::int32_t updateNumber;
};

struct DataUpdateExecute : DataUpdateDelayEventData {
    /// A corner of the screen, from where nothing flies.
    static constexpr engine::Vec2 NOWHERE{};

    DataUpdateExecute(std::int32_t number, engine::Vec2 start)
        : DataUpdateDelayEventData(number), animationStart(start) {}

    /// In screen pixels.
    const engine::Vec2 animationStart;
};

/// For what may fly from the start point to the top bar.
struct CurrencyUpdateExecute : DataUpdateExecute {
    CurrencyUpdateExecute(std::int32_t number, engine::Vec2 start, bool animate)
        : DataUpdateExecute(number, start), animateCurrency(animate) {}

    const bool animateCurrency;
};

struct EnergyUpdateDelay final : DataUpdateDelayEventData {
    using DataUpdateDelayEventData::DataUpdateDelayEventData;
};
struct XpUpdateDelay final : DataUpdateDelayEventData {
    using DataUpdateDelayEventData::DataUpdateDelayEventData;
};
struct GemsUpdateDelay final : DataUpdateDelayEventData {
    explicit GemsUpdateDelay(std::int32_t number, std::int64_t won = 0)
        : DataUpdateDelayEventData(number), gems(won) {}

    /// That the screen hands over. The update brings fewer where it has also taken a price.
    const std::int64_t gems;
};
struct ShieldsUpdateDelay final : DataUpdateDelayEventData {
    using DataUpdateDelayEventData::DataUpdateDelayEventData;
};
struct LevelUpdateDelay final : DataUpdateDelayEventData {
    using DataUpdateDelayEventData::DataUpdateDelayEventData;
};

struct EnergyUpdateExecute final : CurrencyUpdateExecute {
    using CurrencyUpdateExecute::CurrencyUpdateExecute;
};
struct XpUpdateExecute final : CurrencyUpdateExecute {
    using CurrencyUpdateExecute::CurrencyUpdateExecute;
};
struct GemsUpdateExecute final : DataUpdateExecute {
    using DataUpdateExecute::DataUpdateExecute;
};
struct ShieldsUpdateExecute final : DataUpdateExecute {
    using DataUpdateExecute::DataUpdateExecute;
};
struct LevelUpdateExecute final : DataUpdateExecute {
    using DataUpdateExecute::DataUpdateExecute;
};
/// For the screens with a score; the top bar has none.
struct ScoreUpdateExecute final : DataUpdateExecute {
    using DataUpdateExecute::DataUpdateExecute;
};

}  // namespace client
