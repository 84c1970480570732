#pragma once

#include "game/model/GuildBannerLook.h"

namespace client {

/// The look of a banner that isn't part of the server's data, for example because it is still being edited.
class PredefinedGuildBannerLook final : public game::model::IGuildBannerLook {
public:
    PredefinedGuildBannerLook() = default;
    PredefinedGuildBannerLook(std::int32_t flagId, std::int32_t iconId, std::int32_t crownId,
                              std::int32_t iconColorId, std::int32_t flagColorId, std::int32_t flagColor2Id)
        : _flagId(flagId),
          _iconId(iconId),
          _crownId(crownId),
          _iconColorId(iconColorId),
          _flagColorId(flagColorId),
          _flagColor2Id(flagColor2Id) {}
    /// Copies a look. If `other` is null, the look has the first choice of everything.
    explicit PredefinedGuildBannerLook(const IGuildBannerLook* other) {
        game::model::GuildBannerLookExtension::Set(*this, other);
    }

    std::int32_t FlagId() const override { return _flagId; }
    std::int32_t IconId() const override { return _iconId; }
    std::int32_t CrownId() const override { return _crownId; }
    std::int32_t IconColorId() const override { return _iconColorId; }
    std::int32_t FlagColorId() const override { return _flagColorId; }
    std::int32_t FlagColor2Id() const override { return _flagColor2Id; }
    /// Returns false if nothing has changed.
    bool ChangeElement(game::model::GuildBannerLookElement element, std::int32_t id) override;

private:
    std::int32_t* Find(game::model::GuildBannerLookElement element);

    std::int32_t _flagId = 0;
    std::int32_t _iconId = 0;
    std::int32_t _crownId = 0;
    std::int32_t _iconColorId = 0;
    std::int32_t _flagColorId = 0;
    std::int32_t _flagColor2Id = 0;
};

}  // namespace client
