#pragma once

#include "client/banners/GuildBanner.h"
#include "framework/ui/TextSetter.h"

namespace game::model {
class Gift;
}

namespace client {

/// A finished battle whose reward the player can collect.
class BattleRewardSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<BattleRewardSlot>& d);

    void Setup(const game::model::Gift* gift);
    /// Opens the battle's report, where the reward is collected.
    void Claim();

private:
    engine::Ref<framework::TextSetter> _scoreGuild1;
    engine::Ref<framework::TextSetter> _scoreGuild2;
    engine::Ref<GuildBanner> _guildBanner1;
    engine::Ref<GuildBanner> _guildBanner2;

    std::int64_t _giftId = 0;
};

}  // namespace client
