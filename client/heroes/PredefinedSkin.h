#pragma once

#include "game/model/Skins.h"

namespace client {

/// A look that never changes: a copy of somebody's, or one made up to be tried on.
class PredefinedPlayerSkin final : public game::model::IPlayerSkin {
public:
    /// In the order of the groups, then the gender.
    explicit PredefinedPlayerSkin(const RawData& values) : _values(values) {}
    explicit PredefinedPlayerSkin(const IPlayerSkin& other) : _values(other.GetRawData()) {}

    const RawData& GetRawData() const override { return _values; }

private:
    const RawData _values;
};

/// The same for a mount.
class PredefinedPlayerMount final : public game::model::IPlayerMount {
public:
    PredefinedPlayerMount(std::uint64_t id, std::int64_t expiredTime) : _id(id), _expiredTime(expiredTime) {}
    /// No mount has the id 0 and stays forever.
    explicit PredefinedPlayerMount(const IPlayerMount* other)
        : _id(other ? other->Id() : 0), _expiredTime(other ? other->ExpiredTime() : -1) {}

    std::uint64_t Id() const override { return _id; }
    std::int64_t ExpiredTime() const override { return _expiredTime; }

private:
    const std::uint64_t _id;
    const std::int64_t _expiredTime;
};

}  // namespace client
