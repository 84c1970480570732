#pragma once

#include <functional>
#include <utility>

#include "client/core/GamePanel.h"

namespace client {

struct HomePopupConfig {
    std::function<void()> onClose;
};

/// Base of all popups that tell whoever opened them when they were closed, such as those that come one after
/// another on the home screen. A configuration with more in it has an `onClose` as well.
template <class TConfig = HomePopupConfig>
class HomePopup : public PanelWith<TConfig> {
public:
    void Close() override {
        PanelWith<TConfig>::Close();
        TellClosed();
    }
    bool IsAwaited() const override { return _onClose != nullptr; }

protected:
    void Setup(const TConfig& config) override { _onClose = config.onClose; }

    /// For popups that the player can't just close.
    void ForceCloseAndTell() {
        this->ForceClose();
        TellClosed();
    }
    /// Once for each opening.
    void TellClosed() {
        if (const auto onClose = TakeOnClose()) onClose();
    }
    /// For who hands it on to the next popup.
    std::function<void()> TakeOnClose() { return std::exchange(_onClose, nullptr); }

private:
    std::function<void()> _onClose;
};

}  // namespace client
