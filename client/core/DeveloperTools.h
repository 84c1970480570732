#pragma once

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Puts a template below its object in games with developer tools. It goes by the path alone, because other
/// games don't know what stands in it.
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
