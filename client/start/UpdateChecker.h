#pragma once

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// Offers a newer version of the game, at most once a day. Asks the server only once for each visit to the
/// home screen and each reload, so that the popups there follow one another without a pause.
class UpdateChecker final : public HomePopupOpener,
                            public framework::Listens<game::model::GameStateEventData> {
public:
    static void Describe(engine::Descriptor<UpdateChecker>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
    void OnEvent(const game::model::GameStateEventData& event) override;
    /// Offers the latest version that the server has sent, if it is newer. Doesn't ask the server.
    void TryShowUpdatePanel(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose);

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    static constexpr std::int64_t DAY_IN_SECONDS = 86400;

    bool _isAnswered = false;
};

}  // namespace client
