#pragma once

#include <cstdint>
#include <vector>

#include "engine/canvas/Selectable.h"
#include "engine/data/Event.h"

namespace engine {

/// Raises an event when tapped. A button that spends or claims something or makes a final decision *commits*
/// the player, and ignores taps that may have been meant for something else.
class Button : public Selectable, public IPointerClick {
public:
    /// Which taps the button accepts. The rules are explained in Tap.h.
    enum class Commits {
        /// All taps, with one exception: in the first moments after the button has appeared or changed, it
        /// ignores taps of a run that has had an effect on something else.
        No,
        /// All except those in the first 0.35 s after the button has appeared or changed. For buttons where
        /// an accidental tap does little harm.
        Lightly,
        /// Only taps that can't be meant for anything else. A double tap counts once.
        Once,
        /// Like Once, and also all taps of a run that began on the button or after it appeared.
        Often,
    };

    static void Describe(Descriptor<Button>& d);

    /// Marks the buttons at and below the node as new to the player. Buttons mark themselves when they become
    /// active and, with Commits::Once, when they jump to another position, but not when they are uncovered or
    /// when a CanvasGroup makes them visible.
    static void MarkAsNew(const Node& node);
    /// Sets the values that say what the player decides with the buttons at and below the node, such as an
    /// offer's id and price. If they differ from the last time, the buttons that commit the player count as
    /// new. Call this in list slots that are reused with other contents.
    static void SetDecision(const Node& node, const std::vector<std::int64_t>& decision);

    void SetCommits(Commits commits);

    /// Raised when the button is tapped. The calls that data files define under `onClick` run first, then the
    /// listeners added by code. `Clear` removes only the listeners.
    Event<>& Clicked() { return _clicked; }

    /// Raised after all listeners of `Clicked`, for code that observes what the player does, such as
    /// tutorials.
    Signal<>& AfterClicked() { return _afterClicked; }

    bool Takes(const Tap& tap) const override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnEnable() override;

private:
    void MarkAsNew();
    bool HasJumped() const;
    Routine WatchPlace();

    Event<> _clicked;
    Signal<> _afterClicked;

    Commits _commits = Commits::No;
    std::vector<std::int64_t> _decision;
    /// When the button last became new to the player, in real time.
    double _newSince = 0;
    /// The position in the last frame; only updated with Commits::Once.
    Vec3 _place;
};

template <>
struct EnumNames<Button::Commits> {
    using Commits = Button::Commits;
    static constexpr std::pair<std::string_view, Commits> VALUES[] = {{"no", Commits::No},
                                                                      {"lightly", Commits::Lightly},
                                                                      {"once", Commits::Once},
                                                                      {"often", Commits::Often}};
};

}  // namespace engine
