#pragma once

#include <functional>

#include "client/rewards/SkinSlot.h"
#include "engine/motion/animator/Animator.h"
#include "framework/services/audio/PlayAudio.h"

namespace client {

/// Presents the new legendary items from a chest, one after the other.
class NewLegendaryItemPopup final : public engine::Component {
public:
    static void Describe(engine::Descriptor<NewLegendaryItemPopup>& d);

    /// `onFinish` is called when the player has seen all items. The popup then fades out by itself and no
    /// longer blocks taps.
    void Setup(std::vector<std::uint64_t> items, std::function<void()> onFinish);
    void ShowNext();

    /// Called by the animation: `Present` when the next item can appear, `ShowNextButton` when the player may
    /// continue, `Hide` at the end.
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
