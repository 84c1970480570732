#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "client/banners/PredefinedGuildBannerLook.h"
#include "engine/data/Descriptor.h"
#include "framework/core/ICustomService.h"
#include "framework/core/Listens.h"

namespace game::model {
class Guilds;
}

namespace client {

/// Knows what every guild's banner looks like, and tells when that changes.
class GuildBannerLooks final : public engine::Component,
                               public framework::ICustomService,
                               public framework::Listens<game::model::Guilds> {
public:
    using OnChanged = std::function<void(std::int64_t guildId)>;

    static void Describe(engine::Descriptor<GuildBannerLooks>&) {}

    /// What guilds have that nobody knows yet: the first of everything.
    const PredefinedGuildBannerLook& MissingSkin() const { return _missingSkin; }
    /// In place of the last one.
    void SetOnGuildBannerChanged(OnChanged onBannerChanged) { _onBannerChanged = std::move(onBannerChanged); }

    PredefinedGuildBannerLook GetBanner(std::int64_t guildId);

    void OnEvent(const game::model::Guilds& guilds) override;

private:
    void Awake() override;

    const PredefinedGuildBannerLook _missingSkin{};
    OnChanged _onBannerChanged;
    /// The looks that were seen or handed out last, by their keys.
    std::unordered_map<std::int64_t, std::string> _banners;
};

}  // namespace client
