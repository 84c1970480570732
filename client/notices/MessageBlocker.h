#pragma once

#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "game/model/Events.h"

namespace client {

/// Keeps the player from touching anything while an important request is under way.
class MessageBlocker final : public engine::Component,
                             public framework::Listens<game::model::MessageEventData> {
public:
    static void Describe(engine::Descriptor<MessageBlocker>& d);

    void OnTapped();

    void OnEvent(const game::model::MessageEventData& event) override;

private:
    void Awake() override { Listen(this); }
    /// Ends here what may go on within the frame, so that the sign of waiting doesn't begin anew.
    void Update() override;

    engine::Ref<framework::MultiSwitch> _blocker;
    /// Of the last change.
    std::string _reason;
    bool _isBlocking = false;
};

}  // namespace client
