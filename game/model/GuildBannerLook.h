#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "framework/databinding/NodeOf.h"

namespace game::model {

enum class GuildBannerLookElement : std::int32_t {
    None,
    Icon,
    IconColor,
    Crown,
    Flag,
    FlagColor,
    Flag2Color
};

/// The appearance of a guild's banner: the ids of its parts and colours.
class IGuildBannerLook {
public:
    virtual ~IGuildBannerLook() = default;

    virtual std::int32_t FlagId() const = 0;
    virtual std::int32_t IconId() const = 0;
    virtual std::int32_t CrownId() const = 0;
    virtual std::int32_t IconColorId() const = 0;
    virtual std::int32_t FlagColorId() const = 0;
    virtual std::int32_t FlagColor2Id() const = 0;
    /// Returns false if a banner has no such element. Some implementations also do so if the element already
    /// has this id.
    virtual bool ChangeElement(GuildBannerLookElement element, std::int32_t id) = 0;
};

/// A guild's banner in the state tree. Updates of the guild don't change it: it changes only if the player
/// edits it, or if the guild's whole node is replaced.
class GuildBannerLook : public framework::NodeOf<GuildBannerLook>, public IGuildBannerLook {
public:
    static void Describe(framework::NodeTable& table);

    std::int32_t FlagId() const override { return flagId; }
    std::int32_t IconId() const override { return iconId; }
    std::int32_t CrownId() const override { return crownId; }
    std::int32_t IconColorId() const override { return iconColorId; }
    std::int32_t FlagColorId() const override { return flagColorId; }
    std::int32_t FlagColor2Id() const override { return flagColor2Id; }
    bool ChangeElement(GuildBannerLookElement element, std::int32_t id) override;

    std::int32_t iconId = 0;
    std::int32_t iconColorId = 0;
    std::int32_t crownId = 0;
    std::int32_t flagId = 0;
    std::int32_t flagColorId = 0;
    std::int32_t flagColor2Id = 0;
};

/// Functions for all kinds of banner looks. Pointers may be null.
namespace GuildBannerLookExtension {

void Set(IGuildBannerLook& banner, const IGuildBannerLook* other);
bool IsSame(const IGuildBannerLook& banner, const IGuildBannerLook* other);
/// Returns the six ids in the order that the server uses.
std::vector<std::int32_t> GetRawData(const IGuildBannerLook* banner);
/// 0 if there is no banner or no such element.
std::int32_t GetElementId(const IGuildBannerLook* banner, GuildBannerLookElement element);
/// Returns a key for the banner's picture, or an empty string without a banner.
std::string GenerateKey(const IGuildBannerLook* banner);

}  // namespace GuildBannerLookExtension
}  // namespace game::model
