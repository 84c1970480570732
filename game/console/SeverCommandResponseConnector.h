/*
 * Subscribes to console updates on construction and forwards each response that has a text to the
 * shell. The shell is only held weakly, so responses that arrive after its end are dropped.
 */
#pragma once

#include "framework/console/IShell.h"
#include "framework/core/EventsHub.h"
#include "framework/core/WeakTarget.h"
#include "game/model/ControlNodes.h"

namespace game {

/// Prints the server's responses to its console commands.
class SeverCommandResponseConnector final : public framework::IEventListener<model::Console>,
                                            public framework::WeakTarget {
public:
    SeverCommandResponseConnector(std::weak_ptr<framework::IShell> shell, framework::EventsHub& eventsHub)
        : _shellReference(std::move(shell)) {
        eventsHub.Subscribe<model::Console>(this);
    }

    void OnEvent(const model::Console& console) override;

private:
    const std::weak_ptr<framework::IShell> _shellReference;
};

}  // namespace game
