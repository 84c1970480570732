/*
 * Adds up real frame time, and shows the next number of dots whenever the delay has passed.
 */
#include "client/visual/DotDotDot.h"

#include "engine/core/Engine.h"

namespace client {
namespace {

constexpr int MOST_DOTS = 3;

}  // namespace

void DotDotDot::Describe(engine::Descriptor<DotDotDot>& d) {
    d.RequiredFields<&DotDotDot::_text>();
    d.Fields<&DotDotDot::_delaySec>();
}

void DotDotDot::Update() {
    _counter += GetEngine().GetClock().RealDelta();
    if (_counter < _delaySec) return;
    _counter = 0;
    ShowNext();
}

void DotDotDot::ShowNext() {
    // Goes 1, 2, 3, 1: after 3, the remainder is 0, so the text is never empty.
    _dots = _dots % MOST_DOTS + 1;
    _text->SetText(std::string(static_cast<std::size_t>(_dots), '.'));
}

}  // namespace client
