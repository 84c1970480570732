#pragma once

#include <functional>

#include "client/toasts/NotificationSlotConfig.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/motion/tween/Sequence.h"

namespace client {

/// A toast of one kind. It slides down from behind the upper edge of its parent, stays long enough to be read
/// and slides back.
class LocalNotificationSlot : public engine::Component {
public:
    static void Describe(engine::Descriptor<LocalNotificationSlot>& d);

    /// `onFinish` is called when the toast has disappeared.
    void Setup(const NotificationSlotConfig& config, std::function<void()> onFinish);
    void Show();
    void Hide();

protected:
    virtual void SetupGift(const game::model::Gift&) {}
    virtual void SetupBattle(const NotificationSlotBattleConfig&) {}

private:
    void OnShown();
    void OnHidden();

    engine::Tween Move(float y, float alpha, engine::Ease ease);

    engine::Ref<engine::Node> _rect;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    engine::Tween _showTweener;
    engine::Tween _hideTweener;
    std::function<void()> _onFinish;
};

}  // namespace client
