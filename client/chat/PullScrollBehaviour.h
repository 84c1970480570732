#pragma once

#include <functional>

#include "framework/ui/ScrollRectEx.h"

namespace client {

/// Loads more when the player pulls a list down beyond its beginning, and says what is going on there.
class PullScrollBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PullScrollBehaviour>& d);

    /// The function answers whether it has begun to load.
    void Setup(std::function<bool()> onPulled) { _onPulled = std::move(onPulled); }
    void UpdateFinished(bool moreLoaded);
    bool IsUpdating() const { return _isUpdating; }

private:
    void OnEnable() override;
    void OnDisable() override;

    void OnPullBegan();
    void OnPulled();
    void UpdateTexts();

    engine::Ref<framework::ScrollRectEx> _scrollRect;
    engine::Ref<engine::Node> _pullText;
    engine::Ref<engine::Node> _updatingText;
    engine::Ref<engine::Node> _noMoreText;

    std::function<bool()> _onPulled;
    /// New content also leaves room above it for a moment.
    bool _isByPlayer = false;
    bool _isUpdating = false;
    bool _moreLoaded = true;
};

}  // namespace client
