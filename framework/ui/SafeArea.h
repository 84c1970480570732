#pragma once

#include "engine/core/Node.h"
#include "framework/ui/SafeAreaManager.h"

namespace framework {

/// Fits a rectangle over the whole screen to the safe area: for buttons and texts.
class SafeArea : public engine::Component {
public:
    static void Describe(engine::Descriptor<SafeArea>& d);

    void OnSafeAreaChange(const AnchorPair& safeArea);

private:
    void Start() override;
    void OnChanged(const SafeAreaChangedEventArgs& change) { OnSafeAreaChange(change.safeArea); }

    engine::Ref<engine::Node> _rectTransform;
};

/// Stretches a rectangle within the safe area back to the edges of the screen: for backgrounds.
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
