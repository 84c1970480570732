#include "game/actions/Wishes.h"

#include <utility>

#include "game/actions/Gameplay.h"

namespace game {

void Wishes::Add(Ask ask, ResultCallback onAnswer) {
    _wishes.push_back({std::move(ask), std::move(onAnswer)});
    AskNext();
}

void Wishes::AskNext() {
    while (_onItsWay.expired() && !_wishes.empty()) {
        const auto wish = std::make_shared<const Wish>(std::move(_wishes.back()));
        _wishes.pop_back();
        _onItsWay = wish;
        const auto finish = [this, wish](bool success) {
            _onItsWay.reset();
            if (wish->onAnswer) wish->onAnswer(success);
            AskNext();
        };
        const auto askAgain = [this, wish] {
            _onItsWay.reset();
            Add(wish->ask, wish->onAnswer);
        };
        wish->ask(_gameplay.Await(finish, askAgain));
    }
}

}  // namespace game
