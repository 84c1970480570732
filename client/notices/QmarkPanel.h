#pragma once

#include "client/core/GamePanel.h"
#include "framework/ui/TextSetter.h"

namespace client {

struct QmarkPanelConfig {
    std::string tag;
};

/// Shows the explanation that belongs to a `Qmark` button.
class QmarkPanel final : public PanelWith<QmarkPanelConfig> {
public:
    static void Describe(engine::Descriptor<QmarkPanel>& d);

    PanelType Type() const override { return PanelType::QmarkPanel; }

private:
    void Setup(const QmarkPanelConfig& config) override;

    engine::Ref<framework::TextSetter> _text;
};

}  // namespace client
