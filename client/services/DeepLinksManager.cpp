#include "client/services/DeepLinksManager.h"

#include "client/core/GameServices.h"
#include "game/rules/DeepLinks.h"

namespace client {
namespace {

void SetLoggedIn(bool isLoggedIn) {
    if (auto* const links = GameServices::GetService<game::DeepLinks>()) links->SetLoggedIn(isLoggedIn);
}

}  // namespace

void DeepLinksManager::OnEvent(const game::model::PlayerLoggedInEventData&) {
    SetLoggedIn(true);
}

void DeepLinksManager::OnEvent(const game::model::GameStateEventData& event) {
    // After a full start, the panels manager allows the links when it opens the first screen.
    if (event.state != game::model::GameState::PlayerLoggedIn) SetLoggedIn(false);
}

}  // namespace client
