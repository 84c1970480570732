#pragma once

#include <memory>
#include <utility>

namespace framework {

/// What a panel is told when it is opened. Those that need arguments state them as a plain record, which
/// travels as a `PanelConfigOf`.
struct PanelConfig {
    virtual ~PanelConfig() = default;
};

template <class T>
struct PanelConfigOf final : PanelConfig {
    explicit PanelConfigOf(T v) : value(std::move(v)) {}

    const T value;
};

template <class T>
std::shared_ptr<const PanelConfig> MakeConfig(T value) {
    return std::make_shared<const PanelConfigOf<T>>(std::move(value));
}

/// Null when the panel is opened without one, or with another's.
template <class T>
const T* ConfigAs(const PanelConfig* config) {
    const auto* const same = dynamic_cast<const PanelConfigOf<T>*>(config);
    return same ? &same->value : nullptr;
}

}  // namespace framework
