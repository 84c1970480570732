#pragma once

#include "client/core/GamePanel.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// Lets the player choose the language, which changes at once, without a restart.
class LanguagePanel final : public GamePanel {
public:
    struct LanguageConfig {
        static void Describe(engine::Descriptor<LanguageConfig>& d);

        /// The language's code, in lower case.
        std::string language;
        engine::Ref<engine::Label> label;
        engine::Ref<framework::MultiSwitch> chosen;
    };

    static void Describe(engine::Descriptor<LanguagePanel>& d);

    PanelType Type() const override { return PanelType::LanguagePanel; }

    void ChooseLanguage(std::string language);

private:
    void OnEnable() override { Refresh(); }
    void Refresh();

    std::vector<LanguageConfig> _languages;
};

}  // namespace client
