#pragma once

#include <functional>

#include "client/core/GamePanel.h"

namespace client {

struct HomePopupConfig {
    std::function<void()> onClose;
};

/// Base of the popups that come by themselves on the home screen, one after another: each tells when it was
/// closed. A configuration with more in it has an `onClose` as well.
template <class TConfig = HomePopupConfig>
class HomePopup : public PanelWith<TConfig> {
public:
    void Close() override {
        PanelWith<TConfig>::Close();
        if (_onClose) _onClose();
    }

protected:
    void Setup(const TConfig& config) override { _onClose = config.onClose; }

private:
    std::function<void()> _onClose;
};

}  // namespace client
