#pragma once

#include "engine/core/Node.h"
#include "framework/ui/SafeAreaManager.h"

namespace framework {

/// Fits a full-screen rectangle into the safe area, the part of the screen that no notch or gesture bar
/// covers. For buttons and texts.
class SafeArea : public engine::Component {
public:
    static void Describe(engine::Descriptor<SafeArea>& d);

    void OnSafeAreaChange(const AnchorPair& safeArea);

private:
    void Start() override;
    void OnChanged(const SafeAreaChangedEventArgs& change) { OnSafeAreaChange(change.safeArea); }

    engine::Ref<engine::Node> _rectTransform;
};

/// Extends a rectangle inside the safe area to the edges of the screen again. For backgrounds.
class ScreenArea : public engine::Component {
public:
    static void Describe(engine::Descriptor<ScreenArea>& d);

    void OnSafeAreaChange(const AnchorPair& rect);

private:
    void Start() override;
    void OnChanged(const SafeAreaChangedEventArgs& change) { OnSafeAreaChange(change.screenRect); }

    engine::Ref<engine::Node> _rectTransform;
};

}  // namespace framework
