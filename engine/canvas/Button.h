#pragma once

#include "engine/canvas/Selectable.h"
#include "engine/data/Event.h"

namespace engine {

/// Does something when tapped.
class Button : public Selectable, public IPointerClick {
public:
    static void Describe(Descriptor<Button>& d);

    /// Raised at a tap: first what data has wired, then listeners added by code. Its Clear drops only the
    /// latter.
    Event<>& Clicked() { return _clicked; }

    /// Raised after all that, for who follows what the player does.
    Signal<>& Answered() { return _answered; }

    void OnPointerClick(PointerEvent& event) override;

private:
    Event<> _clicked;
    Signal<> _answered;
};

}  // namespace engine
