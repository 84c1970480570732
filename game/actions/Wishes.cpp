/*
 * Works through a stack of wishes, one request at a time. `AskNext` has no flag for a pending
 * request: the request's callbacks own the wish, and `_onItsWay` expires when they are gone.
 */
#include "game/actions/Wishes.h"

#include <utility>

#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "game/actions/Gameplay.h"

namespace game {

void Wishes::Add(Ask ask, ResultCallback onAnswer) {
    Add(Wish{std::move(ask), std::move(onAnswer)});
}

bool Wishes::PutOff(double seconds) {
    const auto wish = _asking.lock();
    auto* const runner = framework::FindService<framework::ICoroutineRunner>();
    if (!wish || !runner) return false;
    // Only repeat a wish that was lost with its connection. There may be many others for the same data, and
    // those who added them will notice when the data arrive.
    if (wish->wasLost)
        runner->ScheduleWithSecondsRealtime([this, later = *wish] { Add(later); },
                                            static_cast<float>(seconds));
    return true;
}

void Wishes::Add(Wish wish) {
    _wishes.push_back(std::move(wish));
    AskNext();
}

void Wishes::AskNext() {
    // If `ask` sends nothing and drops its callback, the wish dies with this pass and the loop
    // takes the next one. The newest is at the back: of 1, 2 and 3, 3 goes first.
    while (_onItsWay.expired() && !_wishes.empty()) {
        const auto wish = std::make_shared<const Wish>(std::move(_wishes.back()));
        _wishes.pop_back();
        // Set before `ask` runs, so that a wish added from there is only queued.
        _onItsWay = wish;
        const auto finish = [this, wish](bool success) {
            // This callback still owns the wish, so without the reset `AskNext` would find it
            // pending and stop.
            _onItsWay.reset();
            if (wish->onAnswer) wish->onAnswer(success);
            AskNext();
        };
        const auto askAgain = [this, wish] {
            _onItsWay.reset();
            Add(Wish{wish->ask, wish->onAnswer, true});
        };
        _asking = wish;
        wish->ask(_gameplay.Await(finish, askAgain));
        _asking.reset();
    }
}

void Wishes::Need(const Ask& ask, float secondsAfterRefusal) {
    const auto askInTime = [ask, login = std::weak_ptr(_login)](const ResultCallback& onAnswer) {
        // Checked when its turn comes, as the login may have changed while it was queued.
        if (!login.expired()) ask(onAnswer);
    };
    Add(askInTime, OrAgain(ask, secondsAfterRefusal));
}

ResultCallback Wishes::OrAgain(const Ask& ask, float seconds) {
    return [=, this, login = std::weak_ptr(_login)](bool success) {
        auto* const runner = framework::FindService<framework::ICoroutineRunner>();
        if (success || !runner) return;
        const auto askAgain = [=, this] {
            // The wait doubles with each refusal: 30, 60, then 120 seconds.
            if (!login.expired()) Need(ask, 2 * seconds);
        };
        runner->ScheduleWithSeconds(askAgain, seconds);
    };
}

}  // namespace game
