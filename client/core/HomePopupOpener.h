#pragma once

#include <functional>

#include "client/core/PanelType.h"
#include "engine/core/Component.h"
#include "framework/ui/PanelConfig.h"

namespace client {

/// Opens one of the home screen's popups when it is due.
class HomePopupOpener : public engine::Component {
public:
    /// Waits until the home screen's popups may open: no other screen may cover the home screen, and popups
    /// for a new level, a new position in the guild and rewards come first. A new level in turn waits for
    /// panels that must not be interrupted (see `GamePanel::DelaysNewLevel`).
    static engine::Routine AwaitTurn();

    /// Opens the popup if it is due, with `onClose` in its configuration. Calls `onOpen` with whether the
    /// popup has opened, at once or later, for example when it has loaded or the server has responded. The
    /// home screen's other popups wait until then, unless the player leaves the home screen or the game
    /// reconnects.
    virtual void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) = 0;

protected:
    using Config = std::shared_ptr<const framework::PanelConfig>;
    using Answer = std::function<void(bool isOpened)>;

    /// Opens the popup when its turn has come, then calls `onOpen`. Does neither if the player leaves the
    /// home screen before that.
    void Open(PanelType panel, Config config, Answer onOpen);

private:
    engine::Routine OpenWhenReady(PanelType panel, Config config, Answer onOpen);

    engine::RoutineHandle _opening;
};

}  // namespace client
