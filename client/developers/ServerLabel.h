#pragma once

#include "engine/canvas/Label.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// Says which servers the game talks to.
class ServerLabel final : public engine::Component,
                          public framework::Listens<game::model::ServerChangedEventData> {
public:
    static void Describe(engine::Descriptor<ServerLabel>& d) { d.RequiredFields<&ServerLabel::_label>(); }

    void OnEvent(const game::model::ServerChangedEventData& change) override { Show(change.serverType); }

private:
    void Awake() override { Listen(this); }
    void OnEnable() override;

    void Show(game::model::ServerType type) { _label->SetText(std::string(engine::EnumName(type))); }

    engine::Ref<engine::Label> _label;
};

}  // namespace client
