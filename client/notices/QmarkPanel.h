#pragma once

#include "client/core/GamePanel.h"
#include "framework/ui/TextSetter.h"

namespace client {

struct QmarkPanelConfig {
    std::string tag;
};

/// The explanation behind a question mark.
class QmarkPanel final : public PanelWith<QmarkPanelConfig> {
public:
    static void Describe(engine::Descriptor<QmarkPanel>& d);

    PanelType Type() const override { return PanelType::QmarkPanel; }

private:
    void Setup(const QmarkPanelConfig& config) override;

    engine::Ref<framework::TextSetter> _text;
};

}  // namespace client
