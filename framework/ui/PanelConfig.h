#pragma once

namespace framework {

/// What a panel is told when it is opened. Those that need arguments derive their own.
struct PanelConfig {
    virtual ~PanelConfig() = default;
};

}  // namespace framework
