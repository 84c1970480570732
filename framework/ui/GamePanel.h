#pragma once

#include <concepts>
#include <memory>

#include "engine/data/Descriptor.h"
#include "framework/ui/AnimatedPanel.h"
#include "framework/ui/PanelSettings.h"

namespace framework {

/// Base of every screen and popup. Which one it is says a value of the game's enumeration of panels. The
/// panels manager makes each once, sets it up and shows it.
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

    /// Comes before each showing.
    void Setup(const std::shared_ptr<const PanelConfig>& config, int tabIndex) {
        const PanelConfig* const given = config.get();
        LogInfo("setup game panel with config: {0}", given ? engine::TypeName(typeid(*given)) : "");
        OnSetup(given, tabIndex);
    }

    /// Closes the panel if its settings let the player do so.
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

    /// What closes a panel of this type.
    void SetCloseAction(std::function<void(TPanelType)> action) { _closeAction = std::move(action); }

protected:
    /// For what the panel has to show from now on. The configuration may be null.
    virtual void OnSetup(const PanelConfig* /*config*/, int /*tabIndex*/) {}

private:
    TPanelSettings _settings;
    std::function<void(TPanelType)> _closeAction;
};

}  // namespace framework
