#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Adds a template below its own node if the developer tools are enabled. `_template` is only a path, because
/// builds without these tools don't know the template's components.
class DeveloperTools final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DeveloperTools>& d) {
        d.RequiredFields<&DeveloperTools::_template>();
    }

private:
    void Awake() override;

    std::string _template;
};

}  // namespace client
