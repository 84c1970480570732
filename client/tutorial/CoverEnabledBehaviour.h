#pragma once

#include <vector>

#include "engine/motion/tween/Tween.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/VorlithImage.h"
#include "game/model/Events.h"

namespace client {

/// Darkens a part of the screen while a tutorial explains another part. It can also block taps there.
class CoverEnabledBehaviour final : public engine::Component,
                                    public framework::Listens<game::model::CoverEnabledEventData> {
public:
    static void Describe(engine::Descriptor<CoverEnabledBehaviour>& d);

    void OnEvent(const game::model::CoverEnabledEventData& cover) override;

private:
    void Awake() override { Listen(this); }
    void OnDestroy() override { StopListening(this); }

    /// The types of events that show and hide this cover, in addition to `All`.
    std::vector<game::model::CoverType> _types;
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::VorlithImage> _image;

    engine::Tween _coloring;
};

}  // namespace client
