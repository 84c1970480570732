#pragma once

#include <functional>

#include "client/rewards/SkinSlot.h"
#include "engine/motion/animator/Animator.h"
#include "framework/services/audio/PlayAudio.h"

namespace client {

/// A stage for each great thing that the player has never had, one after the other.
class NewLegendaryItemPopup final : public engine::Component {
public:
    static void Describe(engine::Descriptor<NewLegendaryItemPopup>& d);

    /// The finish is told once the player has seen them all. The stage goes by itself then, and is in
    /// nobody's way.
    void Setup(std::vector<std::uint64_t> items, std::function<void()> onFinish);
    void ShowNext();

    /// Called by the animation: the stage is free for the next one, that can be left, and nothing is on it.
    void Present();
    void ShowNextButton() { _nextButtonSwitch->SetState(1); }
    void Hide() { Owner().SetActive(false); }

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<SkinSlot> _skin;
    engine::Ref<framework::MultiSwitch> _nextButtonSwitch;
    engine::Ref<framework::PlayAudio> _sound;

    std::vector<std::uint64_t> _items;
    std::size_t _index = 0;
    std::function<void()> _onFinish;
};

}  // namespace client
