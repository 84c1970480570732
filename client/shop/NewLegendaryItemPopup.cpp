/*
 * Steps through a list of item ids in turn with an animation. Setup presents the first item
 * directly. After that, ShowNext advances the index and sets a trigger, and the animation calls
 * Present for the item at that index. Past the last item, the end trigger is set and the caller is
 * told.
 */
#include "client/shop/NewLegendaryItemPopup.h"

#include <utility>

#include "client/rewards/FindSkin.h"

namespace client {
namespace {

constexpr engine::NameHash NEXT("next");
constexpr engine::NameHash END("end");

}  // namespace

void NewLegendaryItemPopup::Describe(engine::Descriptor<NewLegendaryItemPopup>& d) {
    using Popup = NewLegendaryItemPopup;
    d.RequiredFields<&Popup::_animator, &Popup::_skin, &Popup::_nextButtonSwitch, &Popup::_sound>();
    d.Methods<&Popup::ShowNext, &Popup::ShowNextButton, &Popup::Present, &Popup::Hide>();
}

void NewLegendaryItemPopup::Setup(std::vector<std::uint64_t> items, std::function<void()> onFinish) {
    _items = std::move(items);
    _onFinish = std::move(onFinish);
    _index = 0;
    _nextButtonSwitch->SetState(0);
    _sound->Play();
    Present();
}

void NewLegendaryItemPopup::ShowNext() {
    _nextButtonSwitch->SetState(0);
    // The check stops the index at the size of the list, so further calls at the end don't move
    // it.
    if (_index < _items.size()) ++_index;
    if (_index < _items.size()) {
        // The sound starts before the item is presented, because its climax is at the burst of light.
        _sound->Play();
        return _animator->SetTrigger(NEXT);
    }
    _animator->SetTrigger(END);
    // The callback is taken out of the member before it runs. It is thus called at most once per
    // Setup, and it may call Setup again without losing the new callback.
    if (const auto onFinish = std::exchange(_onFinish, nullptr)) onFinish();
}

void NewLegendaryItemPopup::Present() {
    if (_index >= _items.size()) return;
    const game::model::SkinItemConfig item(_items[_index], 1);
    // An item without a known skin is skipped as if the player had continued. If it is the last
    // one, this finishes the popup.
    if (!FindSkin(&item)) return ShowNext();
    _skin->Setup(&item);
}

}  // namespace client
