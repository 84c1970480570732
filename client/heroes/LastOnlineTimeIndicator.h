#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/core/Refreshed.h"
#include "engine/canvas/Label.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Says how long ago a moment was, such as somebody's last visit, and goes on with the time. Its colour may
/// tell just now, lately and long ago.
class LastOnlineTimeIndicator final : public Refreshed<framework::LocalizationChangedEvent> {
public:
    using Moment = std::optional<std::int64_t>;

    static void Describe(engine::Descriptor<LastOnlineTimeIndicator>& d);

    /// Seconds of the server. Says nothing without a time.
    void Setup(Moment timestamp);
    /// For a moment that moves, such as the last one of somebody who is still there.
    void Follow(std::function<Moment()> moment);

    void Refresh() override;

private:
    void OnEnable() override;

    engine::Ref<engine::Label> _text;
    engine::Ref<framework::MultiSwitch> _colorSwitch;
    /// Seconds, ascending. Each is the last one of its state.
    std::vector<std::int64_t> _timeThresholds;
    std::function<Moment()> _moment;
};

}  // namespace client
