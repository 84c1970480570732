/*
 * Sends queued requests one at a time, the newest first, and repeats those that were lost or
 * refused. `SendNext` starts a request when `_pending` is free; the request's callbacks hold the
 * entry, free `_pending` and start the next one.
 */
#include "game/actions/BackgroundRequests.h"

#include <utility>

#include "framework/core/FindService.h"
#include "framework/core/ICoroutineRunner.h"
#include "game/actions/Gameplay.h"

namespace game {

void BackgroundRequests::Add(SendFunction send, ResultCallback onAnswer) {
    Add(Entry{std::move(send), std::move(onAnswer)});
}

bool BackgroundRequests::Postpone(double seconds) {
    // `_sending` is only set while `SendNext` runs an entry's `send`, so a request made elsewhere
    // finds no entry here.
    const auto entry = _sending.lock();
    auto* const runner = framework::FindService<framework::ICoroutineRunner>();
    if (!entry || !runner) return false;
    // Repeat the request only if it was lost with its connection, otherwise drop it. There may be many others
    // for the same data, and all screens that show this data are redrawn when it arrives.
    if (entry->wasLost)
        runner->ScheduleWithSecondsRealtime([this, later = *entry] { Add(later); },
                                            static_cast<float>(seconds));
    return true;
}

void BackgroundRequests::Add(Entry entry) {
    _entries.push_back(std::move(entry));
    SendNext();
}

void BackgroundRequests::SendNext() {
    // This is a loop because `send` may do nothing or have its request dropped: then no callback
    // holds the entry, `_pending` expires and the next entry has its turn.
    while (_pending.expired() && !_entries.empty()) {
        const auto entry = std::make_shared<const Entry>(std::move(_entries.back()));
        _entries.pop_back();
        _pending = entry;
        const auto finish = [this, entry](bool success) {
            _pending.reset();
            if (entry->onAnswer) entry->onAnswer(success);
            SendNext();
        };
        const auto sendAgain = [this, entry] {
            _pending.reset();
            // The entry goes to the back of the list, so it is sent next. The flag lets `Postpone`
            // queue it again.
            Add(Entry{entry->send, entry->onAnswer, true});
        };
        _sending = entry;
        entry->send(_gameplay.Await(finish, sendAgain));
        _sending.reset();
    }
}

void BackgroundRequests::AddWithRetries(const SendFunction& send, float secondsAfterRefusal) {
    const auto sendInTime = [send, login = std::weak_ptr(_login)](const ResultCallback& onAnswer) {
        if (!login.expired()) send(onAnswer);
    };
    Add(sendInTime, RetryIfRefused(send, secondsAfterRefusal));
}

ResultCallback BackgroundRequests::RetryIfRefused(const SendFunction& send, float seconds) {
    return [=, this, login = std::weak_ptr(_login)](bool success) {
        auto* const runner = framework::FindService<framework::ICoroutineRunner>();
        if (success || !runner) return;
        const auto sendAgain = [=, this] {
            // The delay doubles with each refusal: 30, 60, 120 seconds.
            if (!login.expired()) AddWithRetries(send, 2 * seconds);
        };
        runner->ScheduleWithSeconds(sendAgain, seconds);
    };
}

}  // namespace game
