#pragma once

#include <functional>

#include "framework/ui/ScrollRectEx.h"

namespace client {

/// Loads more when the player pulls a list down beyond its beginning. A text there says whether more can be
/// loaded, is being loaded, or doesn't exist.
class PullScrollBehaviour final : public engine::Component {
public:
    static void Describe(engine::Descriptor<PullScrollBehaviour>& d);

    /// `onPulled` returns whether it has started loading.
    void Setup(std::function<bool()> onPulled) { _onPulled = std::move(onPulled); }
    /// Call this when the loading has ended. `moreLoaded` is false if there is nothing more to load.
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
    /// Whether the player has pulled the list. New content can also leave a gap at the top for a moment,
    /// which must not load more.
    bool _isByPlayer = false;
    bool _isUpdating = false;
    bool _moreLoaded = true;
};

}  // namespace client
