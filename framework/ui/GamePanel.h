#pragma once

#include <concepts>
#include <memory>

#include "engine/data/Descriptor.h"
#include "framework/ui/AnimatedPanel.h"
#include "framework/ui/PanelSettings.h"

namespace framework {

/// The base class of the game's screens and popups. `Type` identifies the panel by a value of the game's
/// enum. The panels manager creates each panel once, sets it up and shows it.
template <class TPanelType, class TPanelSettings>
class GamePanel : public AnimatedPanel {
public:
    static void Describe(engine::Descriptor<GamePanel>& d) {
        d.Field("_settings", &GamePanel::_settings);
        d.template Methods<&GamePanel::Close, &GamePanel::ForceClose>();
    }

    virtual TPanelType Type() const = 0;

    const TPanelSettings& Settings() const { return _settings; }
    void GenerateSettings(const PanelConfig* config) { _settings.GenerateSettings(config, Owner()); }

    /// Called each time the panel is opened, and when the player returns to it: from another screen, or from
    /// a second opening of the same popup.
    void Setup(const std::shared_ptr<const PanelConfig>& config, int tabIndex) {
        const PanelConfig* const given = config.get();
        LogInfo("setup game panel with config: {0}", given ? given->ToText() : "");
        OnSetup(given, tabIndex);
    }

    /// Closes the panel if its settings allow it.
    virtual void Close() {
        if (_settings.allowSimpleClose) return ForceClose();
        LogInfo("not closing, simple close is disabled in settings for {0}", engine::EnumName(Type()));
    }
    void ForceClose() {
        if (_closeAction) _closeAction(Type());
    }
    virtual void OnAndroidBackButton() {
        if (_settings.allowCloseWithAndroidBackButton) Close();
    }

    /// Sets the function that closes a panel of the given type.
    void SetCloseAction(std::function<void(TPanelType)> action) { _closeAction = std::move(action); }

protected:
    /// Override this to prepare what the panel will show. `config` may be null.
    virtual void OnSetup(const PanelConfig* /*config*/, int /*tabIndex*/) {}

private:
    TPanelSettings _settings;
    std::function<void(TPanelType)> _closeAction;
};

}  // namespace framework
