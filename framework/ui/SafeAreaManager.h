#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// The lower-left and the upper-right corner of a rectangle, in fractions of the screen.
struct AnchorPair {
    engine::Vec2 min{0, 0};
    engine::Vec2 max{1, 1};
    bool operator==(const AnchorPair&) const = default;
};

struct SafeAreaChangedEventArgs {
    AnchorPair safeArea;
    AnchorPair screenRect;
};

/// Provides the safe area, the part of the screen that no notch or gesture bar covers, as anchors. There is
/// one manager, in the first scene.
class SafeAreaManager : public engine::Component {
public:
    static void Describe(engine::Descriptor<SafeAreaManager>& d);

    /// Null if there is no manager.
    static SafeAreaManager* Get() { return _instance.Get(); }

    /// The safe area in fractions of the screen.
    const AnchorPair& CurrentSafeArea() const { return _currentSafeArea; }
    /// The edges of the screen relative to those of the safe area, in fractions of the screen: where the
    /// margin is 5%, the values are -0.05 or 1.05. `ScreenArea` converts them to anchors inside the safe
    /// area.
    const AnchorPair& CurrentScreenArea() const { return _currentScreenArea; }
    WeakEvent<SafeAreaChangedEventArgs>& SafeAreaChangedEvent() { return _safeAreaChangedEvent; }

    /// Updates the areas, and raises the event if the screen has changed. Called automatically when the
    /// engine reports a change. Call it yourself only if you need the new areas at once.
    void Refresh();
    /// Returns the safe area as the system reports it, in pixels from the lower-left corner.
    engine::Rect GetSafeArea() const;
    /// Extends the area to the edge of the screen on the sides whose margins are ignored.
    void AdjustMargins(engine::Vec2& anchorMin, engine::Vec2& anchorMax) const;

private:
    void Awake() override { _instance = this; }
    void Start() override;

    /// Returns the area reduced by the additional margins, which only apply to sides that have a margin.
    engine::Rect WithMarginOffsets(engine::Rect area, engine::Vec2 screen) const;

    static engine::Ref<SafeAreaManager> _instance;

    bool _ignoreTopMargin = false;
    bool _ignoreBottomMargin = false;
    bool _ignoreLeftMargin = false;
    bool _ignoreRightMargin = false;
    int _topMarginOffset = 0;
    int _bottomMarginOffset = 0;
    int _leftMarginOffset = 0;
    int _rightMarginOffset = 0;

    AnchorPair _currentSafeArea;
    AnchorPair _currentScreenArea;
    WeakEvent<SafeAreaChangedEventArgs> _safeAreaChangedEvent;
    engine::Rect _lastRawSafeArea;
    engine::Vec2 _lastScreen;
};

}  // namespace framework
