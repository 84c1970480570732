#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace client {

/// Knows when one of the home screen's popups is due.
class HomePopupOpener : public engine::Component {
public:
    /// Opens the popup if it is due, with `onClose` in its configuration, and says through `onOpen` whether
    /// it did: at once or after the server's answer, but always.
    virtual void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) = 0;
};

}  // namespace client
