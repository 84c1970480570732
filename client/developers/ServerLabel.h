#pragma once

#include "client/core/Refreshed.h"
#include "engine/canvas/Label.h"
#include "game/model/Events.h"

namespace client {

/// Says which servers the game talks to.
class ServerLabel final : public Refreshed<game::model::ServerChangedEventData> {
public:
    static void Describe(engine::Descriptor<ServerLabel>& d) { d.RequiredFields<&ServerLabel::_label>(); }

    void Refresh() override;

private:
    engine::Ref<engine::Label> _label;
};

}  // namespace client
