#pragma once

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"

namespace framework {

/// Opens and closes the console, also with the backquote key.
class Launcher final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Launcher>& d);

    void Show();
    void Toggle();

private:
    void Awake() override { _instance = this; }
    void Update() override;

    /// The launcher that was created last.
    static inline engine::Ref<Launcher> _instance;

    engine::Ref<engine::Node> _consoleObject;
};

}  // namespace framework
