#pragma once

#include <memory>
#include <string>
#include <utility>

#include "engine/core/Object.h"

namespace framework {

/// The arguments that a panel is opened with. Panels that need any define them as a plain struct, which is
/// passed as a `PanelConfigOf`.
struct PanelConfig {
    virtual ~PanelConfig() = default;

    /// Describes the arguments for the log: by their type's name, unless the struct has its own `ToText`.
    virtual std::string ToText() const { return engine::TypeName(typeid(*this)); }
};

template <class T>
struct PanelConfigOf final : PanelConfig {
    explicit PanelConfigOf(T v) : value(std::move(v)) {}

    std::string ToText() const override {
        if constexpr (requires { value.ToText(); })
            return value.ToText();
        else
            return PanelConfig::ToText();
    }

    const T value;
};

template <class T>
std::shared_ptr<const PanelConfig> MakeConfig(T value) {
    return std::make_shared<const PanelConfigOf<T>>(std::move(value));
}

/// Returns the arguments of type `T`. Null if the panel was opened without arguments or with those of another
/// type.
template <class T>
const T* ConfigAs(const PanelConfig* config) {
    const auto* const same = dynamic_cast<const PanelConfigOf<T>*>(config);
    return same ? &same->value : nullptr;
}

}  // namespace framework
