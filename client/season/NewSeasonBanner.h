#pragma once

#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// Counts down to the next season on the home screen, while the guild has no battle.
class NewSeasonBanner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<NewSeasonBanner>& d) {
        d.RequiredFields<&NewSeasonBanner::_timer>();
    }

    /// Shows or hides it.
    void Setup();
    /// The new season brings battles.
    static void RequestAndSetup();

private:
    engine::Ref<framework::GenericTimerBehaviour> _timer;

    std::int64_t _end = 0;
};

}  // namespace client
