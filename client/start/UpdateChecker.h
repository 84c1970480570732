#pragma once

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Tells the player of a newer version, at most once a day. The server is asked once during a stay at home,
/// so that each further popup follows the last one without a look at home.
class UpdateChecker final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<UpdateChecker>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
    /// The same without asking the server.
    void TryShowUpdatePanel(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose);

private:
    void OnEnable() override { _isAnswered = false; }

    static constexpr std::int64_t DAY_IN_SECONDS = 86400;

    bool _isAnswered = false;
};

}  // namespace client
