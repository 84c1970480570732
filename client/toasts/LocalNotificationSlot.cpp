/*
 * Runs a toast from start to end. Setup stores the callback and lets the subclass fill in the
 * contents, Show slides and fades the toast in, a scheduled Hide reverses this, and OnHidden
 * deactivates the node and calls back. LocalNotificationManager shows its next toast from that
 * callback, so its queue waits until this chain has ended.
 */
#include "client/toasts/LocalNotificationSlot.h"

#include "client/core/GameServices.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/core/Bind.h"

namespace client {
namespace {

constexpr float MOVE_SECONDS = 1;
constexpr float READING_SECONDS = 2;

}  // namespace

void LocalNotificationSlot::Describe(engine::Descriptor<LocalNotificationSlot>& d) {
    d.RequiredFields<&LocalNotificationSlot::_rect, &LocalNotificationSlot::_canvasGroup>();
}

void LocalNotificationSlot::Setup(const NotificationSlotConfig& config, std::function<void()> onFinish) {
    _onFinish = std::move(onFinish);
    if (const auto* const gift = std::get_if<NotificationSlotGiftConfig>(&config)) SetupGift(*gift->gift);
    if (const auto* const battle = std::get_if<NotificationSlotBattleConfig>(&config)) SetupBattle(*battle);
}

void LocalNotificationSlot::Show() {
    if (!_rect) return;
    Owner().SetActive(true);
    _showTweener.Kill();
    _canvasGroup->SetAlpha(0);
    _showTweener = Move(0, 1, engine::Ease::OutCubic);
    _showTweener.OnComplete(this, [this] { OnShown(); });
}

void LocalNotificationSlot::Hide() {
    if (!_rect) return;
    _hideTweener.Kill();
    // Ends one toast height above the resting place: a toast 120 high stops at y = 120. The next
    // Show starts from there.
    _hideTweener = Move(_rect->SizeDelta().y, 0, engine::Ease::InCubic);
    _hideTweener.OnComplete(this, [this] { OnHidden(); });
}

void LocalNotificationSlot::OnShown() {
    if (auto* const runner = GameServices::CoroutineRunner())
        runner->ScheduleWithSeconds(framework::Bind<&LocalNotificationSlot::Hide>(this), READING_SECONDS);
}

void LocalNotificationSlot::OnHidden() {
    // Has to come before the callback, which may show this same slot again at once. The other way
    // round, the new toast would be deactivated.
    Owner().SetActive(false);
    if (_onFinish) _onFinish();
}

engine::Tween LocalNotificationSlot::Move(float y, float alpha, engine::Ease ease) {
    engine::Sequence move(*this);
    move.Append(engine::tween::AnchoredY(*_rect, y, MOVE_SECONDS).SetEase(ease));
    move.Join(engine::tween::Alpha(*_canvasGroup, alpha, MOVE_SECONDS).SetEase(ease));
    return move;
}

}  // namespace client
