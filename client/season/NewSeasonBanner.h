#pragma once

#include "framework/ui/GenericTimerBehaviour.h"

namespace client {

/// Counts down to the next season on the home screen while the player's guild has no battle.
class NewSeasonBanner final : public engine::Component {
public:
    static void Describe(engine::Descriptor<NewSeasonBanner>& d) {
        d.RequiredFields<&NewSeasonBanner::_timer>();
    }

    /// Shows or hides the banner and sets its countdown.
    void Setup();
    /// Requests the new season's battles.
    static void RequestAndSetup();

private:
    engine::Ref<framework::GenericTimerBehaviour> _timer;

    std::int64_t _end = 0;
};

}  // namespace client
