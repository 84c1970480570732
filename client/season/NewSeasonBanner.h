#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/Guilds.h"

namespace client {

/// Counts down to the next season on the home screen, while the guild has no battle.
class NewSeasonBanner final : public engine::Component, public framework::Listens<game::model::Guilds> {
public:
    static void Describe(engine::Descriptor<NewSeasonBanner>& d) {
        d.RequiredFields<&NewSeasonBanner::_timer>();
    }

    /// Shows or hides it. Hidden, it waits for the next call.
    void Setup();
    /// The new season brings battles.
    static void RequestAndSetup();

    void OnEvent(const game::model::Guilds&) override { Setup(); }

private:
    void OnEnable() override { Listen(this); }
    void OnDisable() override { StopListening(this); }

    engine::Ref<framework::GenericTimerBehaviour> _timer;

    std::int64_t _end = 0;
};

}  // namespace client
