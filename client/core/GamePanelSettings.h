#pragma once

#include "framework/ui/PanelSettings.h"

namespace client {

/// Adds what a panel shows of the game's frame: the top bar, the bottom menu and the news from the chat.
class GamePanelSettings : public framework::PanelSettings {
public:
    static void Describe(engine::Descriptor<GamePanelSettings>& d);

    void GenerateSettings(const framework::PanelConfig* config, const engine::Node& panel) override;

    bool showsTopMenu = false;
    bool showsBottomMenu = false;
    bool showsChatNotifier = false;
    /// For popups that would never come again if a screen took their place: the top bar leads nowhere.
    bool locksTopMenu = false;

private:
    bool _showsTopMenu = false;
    bool _showsBottomMenu = false;
    bool _showsChatNotifier = false;
    bool _locksTopMenu = false;
};

}  // namespace client
