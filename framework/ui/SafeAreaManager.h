#pragma once

#include "engine/data/Descriptor.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// The anchors of a rectangle, as shares of its parent.
struct AnchorPair {
    engine::Vec2 min{0, 0};
    engine::Vec2 max{1, 1};
    bool operator==(const AnchorPair&) const = default;
};

struct SafeAreaChangedEventArgs {
    AnchorPair safeArea;
    AnchorPair screenRect;
};

/// Knows what part of the screen no notch or gesture bar covers, as anchors. There is one in the first scene.
class SafeAreaManager : public engine::Component {
public:
    static void Describe(engine::Descriptor<SafeAreaManager>& d);

    /// Null when there is none.
    static SafeAreaManager* Get() { return _instance.Get(); }

    /// What is safe of the whole screen.
    const AnchorPair& CurrentSafeArea() const { return _currentSafeArea; }
    /// Out of a rectangle over the safe area back to the screen's edges.
    const AnchorPair& CurrentScreenArea() const { return _currentScreenArea; }
    WeakEvent<SafeAreaChangedEventArgs>& SafeAreaChangedEvent() { return _safeAreaChangedEvent; }

    /// To call when the screen may have changed. It does so by itself when the engine says that it has.
    void Refresh();
    /// As the system says it, in pixels from the lower-left corner.
    engine::Rect GetSafeArea() const;
    /// Takes the sides whose margins are ignored to the edge.
    void AdjustMargins(engine::Vec2& anchorMin, engine::Vec2& anchorMax) const;

private:
    void Awake() override { _instance = this; }
    void Start() override;

    /// Without the further margins on the sides that have one.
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
