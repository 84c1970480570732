#pragma once

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// Tells the player of a newer version, at most once a day. The server is asked once during a stay at home,
/// and after each new login, so that popups follow one another without a look at home.
class UpdateChecker final : public HomePopupOpener,
                            public framework::Listens<game::model::GameStateEventData> {
public:
    static void Describe(engine::Descriptor<UpdateChecker>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
    void OnEvent(const game::model::GameStateEventData& event) override;
    /// The same without asking the server.
    void TryShowUpdatePanel(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose);

private:
    void OnEnable() override;
    void OnDisable() override { StopListening(this); }

    static constexpr std::int64_t DAY_IN_SECONDS = 86400;

    bool _isAnswered = false;
};

}  // namespace client
