#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/core/Refreshed.h"
#include "engine/canvas/Label.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Shows how long ago something happened, such as a player's last visit, and keeps the text up to date. The
/// colour can depend on the time that has passed.
class LastOnlineTimeIndicator final : public Refreshed<framework::LocalizationChangedEvent> {
public:
    using Moment = std::optional<std::int64_t>;

    static void Describe(engine::Descriptor<LastOnlineTimeIndicator>& d);

    /// `timestamp` is the server's time in seconds. Shows nothing without a value.
    void Setup(Moment timestamp);
    /// For times that change, such as the last visit of a player who is still online. `moment` is called for
    /// each update of the text.
    void Follow(std::function<Moment()> moment);

    void Refresh() override;

private:
    void OnEnable() override;

    engine::Ref<engine::Label> _text;
    engine::Ref<framework::MultiSwitch> _colorSwitch;
    /// The longest time for each state of `_colorSwitch`, in seconds and ascending. Longer times get the
    /// state after these.
    std::vector<std::int64_t> _timeThresholds;
    std::function<Moment()> _moment;
};

}  // namespace client
