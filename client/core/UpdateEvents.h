#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Math.h"
#include "framework/core/IEventData.h"

/// With these events, a screen holds back an increase of the player's values in the top bar, and releases it
/// after presenting it. `updateNumber` identifies the update with the increase. Screens normally use
/// `HeldValues` instead of raising the events themselves, so that no value stays held back.
namespace client {

struct DataUpdateDelayEventData : framework::IEventData {
    explicit DataUpdateDelayEventData(std::int32_t number) : updateNumber(number) {}

    std::string ToString() const override {
        return IEventData::ToString() + " UpdateNumber: " + std::to_string(updateNumber);
    }

    const std::int32_t updateNumber;
};

struct DataUpdateExecute : DataUpdateDelayEventData {
    /// A start point that means that nothing flies. It is a corner of the screen, where no flight begins.
    static constexpr engine::Vec2 NOWHERE{};

    DataUpdateExecute(std::int32_t number, engine::Vec2 start)
        : DataUpdateDelayEventData(number), animationStart(start) {}

    /// In screen pixels.
    const engine::Vec2 animationStart;
};

/// For values that fly from the start point to the top bar only if `animateCurrency` is set.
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

    /// How many gems the screen presents. Only needed if the update has also deducted a price, so that the
    /// player's gems have increased by less.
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
/// For screens that show a score, which the top bar doesn't.
struct ScoreUpdateExecute final : DataUpdateExecute {
    using DataUpdateExecute::DataUpdateExecute;
};

}  // namespace client
