/*
 * Numbers each request and lets a response through only while its number is still the latest.
 */
#include "client/core/WaitingSign.h"

#include <utility>

#include "engine/core/Node.h"
#include "framework/core/Bind.h"

namespace client {

game::ResultCallback WaitingSign::Until(game::ResultCallback onAnswer, bool isKnown) {
    Owner().SetActive(!isKnown);
    return framework::Bind(this, [this, request = ++_latest, onAnswer = std::move(onAnswer)](bool success) {
        if (request != _latest) return;
        // Stops first, because `onAnswer` may itself start a new request that shows the sign
        // again.
        Stop();
        if (onAnswer) onAnswer(success);
    });
}

void WaitingSign::Hide() {
    Owner().SetActive(false);
}

void WaitingSign::Stop() {
    ++_latest;
    Hide();
}

}  // namespace client
