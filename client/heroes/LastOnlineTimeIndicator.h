#pragma once

#include <optional>
#include <vector>

#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Says how long ago somebody was online, in a colour for just now, lately and long ago.
class LastOnlineTimeIndicator final : public engine::Component {
public:
    static void Describe(engine::Descriptor<LastOnlineTimeIndicator>& d);

    /// Seconds of the server. Says nothing without a time.
    void Setup(std::optional<std::int64_t> timestamp);

private:
    engine::Ref<engine::Label> _text;
    engine::Ref<framework::MultiSwitch> _colorSwitch;
    /// Seconds, ascending. Each is the last one of its state.
    std::vector<std::int64_t> _timeThresholds;
};

}  // namespace client
