#pragma once

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"

namespace client {

/// Tells the player of a newer version, at most once a day.
class UpdateChecker final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<UpdateChecker>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
    /// The same without asking the server.
    void TryShowUpdatePanel(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose);

private:
    static constexpr std::int64_t DAY_IN_SECONDS = 86400;
};

}  // namespace client
