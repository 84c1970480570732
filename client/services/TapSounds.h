#pragma once

#include "framework/services/audio/PlayAudio.h"

namespace client {

/// Lets all buttons and switches be heard, wherever they are.
class TapSounds final : public engine::Component {
public:
    static void Describe(engine::Descriptor<TapSounds>& d);

private:
    void Awake() override;
    void OnTapped(engine::Node& node);

    engine::Ref<framework::PlayAudio> _button;
    engine::Ref<framework::PlayAudio> _toggle;
};

}  // namespace client
