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

/// Knows what the guilds' banners look like, and reports new and changed ones.
class GuildBannerLooks final : public engine::Component,
                               public framework::ICustomService,
                               public framework::Listens<game::model::Guilds> {
public:
    using OnChanged = std::function<void(std::int64_t guildId)>;

    static void Describe(engine::Descriptor<GuildBannerLooks>&) {}

    /// The look of unknown guilds' banners, with the first choice of everything.
    const PredefinedGuildBannerLook& MissingSkin() const { return _missingSkin; }
    /// Replaces the previous callback.
    void SetOnGuildBannerChanged(OnChanged onBannerChanged) { _onBannerChanged = std::move(onBannerChanged); }

    PredefinedGuildBannerLook GetBanner(std::int64_t guildId);

    void OnEvent(const game::model::Guilds& guilds) override;

private:
    void Awake() override;

    const PredefinedGuildBannerLook _missingSkin{};
    OnChanged _onBannerChanged;
    /// The key of each guild's look when it was last seen or returned.
    std::unordered_map<std::int64_t, std::string> _banners;
};

}  // namespace client
