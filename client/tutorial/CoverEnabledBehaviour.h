#pragma once

#include <vector>

#include "engine/motion/tween/Tween.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/VorlithImage.h"
#include "game/model/Events.h"

namespace client {

/// Dims a part of the screen while a tutorial talks about another, and may keep taps from it.
class CoverEnabledBehaviour final : public engine::Component,
                                    public framework::Listens<game::model::CoverEnabledEventData> {
public:
    static void Describe(engine::Descriptor<CoverEnabledBehaviour>& d);

    void OnEvent(const game::model::CoverEnabledEventData& cover) override;

private:
    void Awake() override { Listen(this); }
    void OnDestroy() override { StopListening(this); }

    /// Those it follows, besides `All`.
    std::vector<game::model::CoverType> _types;
    engine::Ref<framework::MultiSwitch> _switch;
    engine::Ref<framework::VorlithImage> _image;

    engine::Tween _coloring;
};

}  // namespace client
