#pragma once

#include "game/model/Skins.h"

namespace client {

/// A look that never changes, such as a copy of a player's look.
class PredefinedPlayerSkin final : public game::model::IPlayerSkin {
public:
    /// `values` has the item ids in the order of `SkinGroup`, then the gender.
    explicit PredefinedPlayerSkin(const RawData& values) : _values(values) {}
    explicit PredefinedPlayerSkin(const IPlayerSkin& other) : _values(other.GetRawData()) {}

    const RawData& GetRawData() const override { return _values; }

private:
    const RawData _values;
};

/// A mount that never changes.
class PredefinedPlayerMount final : public game::model::IPlayerMount {
public:
    PredefinedPlayerMount(std::uint64_t id, std::int64_t expiredTime) : _id(id), _expiredTime(expiredTime) {}
    /// Null gives a mount with the id 0, which stands for no mount and never expires.
    explicit PredefinedPlayerMount(const IPlayerMount* other)
        : _id(other ? other->Id() : 0), _expiredTime(other ? other->ExpiredTime() : -1) {}

    std::uint64_t Id() const override { return _id; }
    std::int64_t ExpiredTime() const override { return _expiredTime; }

private:
    const std::uint64_t _id;
    const std::int64_t _expiredTime;
};

}  // namespace client
