/*
 * Ties a text label to the event of a server change through the Refreshed base, whose Refresh it
 * overrides to write the text.
 */
#pragma once

#include "client/core/Refreshed.h"
#include "engine/canvas/Label.h"
#include "game/model/Events.h"

namespace client {

/// Shows which servers the game uses.
class ServerLabel final : public Refreshed<game::model::ServerChangedEventData> {
public:
    static void Describe(engine::Descriptor<ServerLabel>& d) { d.RequiredFields<&ServerLabel::_label>(); }

    void Refresh() override;

private:
    engine::Ref<engine::Label> _label;
};

}  // namespace client
