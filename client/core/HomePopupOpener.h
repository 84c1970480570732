#pragma once

#include <functional>

#include "client/core/PanelType.h"
#include "engine/core/Component.h"
#include "framework/ui/PanelConfig.h"

namespace client {

/// Knows when one of the home screen's popups is due.
class HomePopupOpener : public engine::Component {
public:
    /// Ends when the home screen's popups may come. What comes by itself has an order: what somebody awaits
    /// the end of (see `GamePanel::IsAwaited`), then a new level, the place in the guild that it brings and
    /// rewards, and last the home screen's popups.
    static engine::Routine AwaitTurn();

    /// Opens the popup if it is due, with `onClose` in its configuration, and says through `onOpen` whether
    /// it did: at once or after the server's answer, but always.
    virtual void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) = 0;

protected:
    using Config = std::shared_ptr<const framework::PanelConfig>;
    using Answer = std::function<void(bool isOpened)>;

    /// Opens it when its turn has come, and answers when it is there. Does neither if the player leaves the
    /// home screen before that.
    void Open(PanelType panel, Config config, Answer onOpen);

private:
    engine::Routine OpenWhenReady(PanelType panel, Config config, Answer onOpen);

    engine::RoutineHandle _opening;
};

}  // namespace client
