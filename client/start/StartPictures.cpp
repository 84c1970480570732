/*
 * Lists the start screens with, where needed, a variant name and a function that brings them up.
 * Loading, maintenance and the required update are entered by raising a game state event, not by
 * showing the panel directly.
 */
#include "client/core/GameServices.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Events.h"

namespace client {
namespace {

using game::model::GameState;

// The state is a template argument, so that each instance is a plain function without parameters
// and fits into the constant table.
template <GameState STATE>
void Enter() {
    game::model::RaiseEvent<game::model::GameStateEventData>(STATE, framework::Text());
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::Loading, "", Enter<GameState::Startup>},
    {PanelType::PrivacyPolicy},
    {PanelType::SocialLogin},
    {PanelType::SocialLogin, "guest",
     [] {
         // Must be set before the panel is shown, because the panel reads it when it is enabled.
         GameServices::LocalData()->showPlayAsAGuestButton.Set(true);
         PanelsManager::Show(PanelType::SocialLogin);
     }},
    {PanelType::GameUpdateRequired, "",
     [] {
         game::model::RaiseEvent<game::model::GameStateEventData>(GameState::UpdateRequired,
                                                                  framework::Text("2.0.0"));
     }},
    {PanelType::ServerMaintenance, "", Enter<GameState::Maintenance>},
    {PanelType::UpdateAvailable},
};

}  // namespace

std::span<const PanelPicture> StartPictures() {
    return PICTURES;
}

}  // namespace client
