#pragma once

#include <span>

#include "client/banners/GuildBanner.h"
#include "client/profiles/HeroStats.h"
#include "framework/ui/Slots.h"

namespace client {

/// A player's successes for one guild in one season.
class SeasonHistorySlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonHistorySlot>& d);

    void Setup(const game::model::PlayerHistoryStats& entry);

private:
    engine::Ref<GuildBanner> _guildBanner;
    engine::Ref<engine::Label> _guildName;
    engine::Ref<HeroStats> _stats;
};

/// A player's successes in one season, guild by guild.
class SeasonHistorySlots final : public engine::Component {
public:
    static void Describe(engine::Descriptor<SeasonHistorySlots>& d);

    void Setup(const game::model::PlayerHistory::Season& entries);

private:
    engine::Ref<framework::TextSetter> _seasonNo;
    engine::Ref<framework::Slots> _slots;
};

}  // namespace client
