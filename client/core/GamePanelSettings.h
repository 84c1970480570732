#pragma once

#include "framework/ui/PanelSettings.h"

namespace client {

/// Panel settings that also determine which menus are visible around the panels: the top bar, the bottom menu
/// and the latest chat message.
class GamePanelSettings : public framework::PanelSettings {
public:
    static void Describe(engine::Descriptor<GamePanelSettings>& d);

    void GenerateSettings(const framework::PanelConfig* config, const engine::Node& panel) override;

    bool showsTopMenu = false;
    bool showsBottomMenu = false;
    bool showsChatNotifier = false;
    /// Disables taps on the top bar. For popups that can't be opened again, and would be lost if a tap led to
    /// another screen.
    bool locksTopMenu = false;

private:
    bool _showsTopMenu = false;
    bool _showsBottomMenu = false;
    bool _showsChatNotifier = false;
    bool _locksTopMenu = false;
};

}  // namespace client
