#pragma once

#include <functional>
#include <utility>

#include "client/core/GamePanel.h"

namespace client {

struct HomePopupConfig {
    std::function<void()> onClose;
};

/// Base class of popups that call a function when they are closed, such as those that follow each other on
/// the home screen. The function isn't called if another screen replaces the popup. If `TConfig` isn't the
/// default, it must contain an `onClose`, too.
template <class TConfig = HomePopupConfig>
class HomePopup : public PanelWith<TConfig> {
public:
    void Close() override {
        PanelWith<TConfig>::Close();
        NotifyClosed();
    }
    bool DelaysNewLevel() const override { return _onClose != nullptr; }

protected:
    void Setup(const TConfig& config) override { _onClose = config.onClose; }

    /// Closes the popup even if its settings don't allow `Close`.
    void ForceCloseAndNotify() {
        this->ForceClose();
        NotifyClosed();
    }
    /// Calls `onClose`, but only once for each time the popup was opened.
    void NotifyClosed() {
        if (const auto onClose = TakeOnClose()) onClose();
    }
    /// Returns `onClose` and clears it, so that it can be passed on to the next popup.
    std::function<void()> TakeOnClose() { return std::exchange(_onClose, nullptr); }

private:
    std::function<void()> _onClose;
};

}  // namespace client
