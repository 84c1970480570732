#pragma once

#include <cstdint>
#include <vector>

#include "engine/canvas/Selectable.h"
#include "engine/data/Event.h"

namespace engine {

/// Does something when tapped. One that spends, claims or decides for good *commits* the player: it takes no
/// tap that was meant for something else.
class Button : public Selectable, public IPointerClick {
public:
    /// Which taps it takes. Tap.h has the rule.
    enum class Commits {
        /// All but the second half of a double tap that was for something else.
        No,
        /// All but those in the first moment: little is lost by a tap that was meant for something else.
        Lightly,
        /// Those that can only be meant for it. A double tap counts once.
        Once,
        /// The same, and all taps of a run that began on it.
        Often,
    };

    static void Describe(Descriptor<Button>& d);

    /// The buttons at and below the node are new to the player. They know that by themselves when they appear
    /// or jump to another place, but not when they are uncovered.
    static void Renew(const Node& node);
    /// For slots that are set up anew: all that the player decides about with the buttons at and below the
    /// node, such as an offer's id and price. They are new when it differs from the last time.
    static void SetMeaning(const Node& node, const std::vector<std::int64_t>& meaning);

    void SetCommits(Commits commits);

    /// Raised at a tap: first what data has wired, then listeners added by code. Its Clear drops only the
    /// latter.
    Event<>& Clicked() { return _clicked; }

    /// Raised after all that, for who follows what the player does.
    Signal<>& Answered() { return _answered; }

    bool Takes(const Tap& tap) const override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnEnable() override;

private:
    void Renew();
    bool HasJumped() const;
    Routine WatchPlace();

    Event<> _clicked;
    Signal<> _answered;

    Commits _commits = Commits::No;
    std::vector<std::int64_t> _meaning;
    /// In real time.
    double _newSince = 0;
    /// In the last frame.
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
