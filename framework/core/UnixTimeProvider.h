/*
 * Gives the wall-clock time in Unix seconds. The time source is held by reference and must outlive
 * the object.
 */
#pragma once

#include "engine/core/Clock.h"
#include "framework/core/IUnixTimeProvider.h"

namespace framework {

class UnixTimeProvider final : public IUnixTimeProvider {
public:
    explicit UnixTimeProvider(const engine::TimeSource& time) : _time(time) {}

    std::int64_t GetUnixTimeSeconds() const override;

private:
    const engine::TimeSource& _time;
};

}  // namespace framework
