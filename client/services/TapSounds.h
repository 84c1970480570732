#pragma once

#include "framework/services/audio/PlayAudio.h"

namespace client {

/// Plays a sound when the player taps a button or a switch, on all screens. Buttons that act as soon as they
/// are pressed are left out.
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
