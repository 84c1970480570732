#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// Blocks the player's input during an important request.
class MessageBlocker final : public engine::Component,
                             public framework::Listens<game::model::MessageEventData> {
public:
    static void Describe(engine::Descriptor<MessageBlocker>& d);

    void OnTapped();

    void OnEvent(const game::model::MessageEventData& event) override;

private:
    void Awake() override { Listen(this); }
    /// Unblocks the input here, not in `OnEvent`, so that the waiting sign doesn't start again if the next
    /// request begins in the same frame.
    void Update() override;

    engine::Ref<framework::MultiSwitch> _blocker;
    engine::Ref<engine::Node> _waiting;
    /// The reason given with the last event, for the log.
    std::string _reason;
    bool _isBlocking = false;
};

}  // namespace client
