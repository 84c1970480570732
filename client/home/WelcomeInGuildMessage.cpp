/*
 * Turns a flag in the local data into a single home message when the component is enabled.
 */
#include "client/home/WelcomeInGuildMessage.h"

#include "client/core/GameServices.h"
#include "game/localdata/LocalDataManager.h"

namespace client {

void WelcomeInGuildMessage::Describe(engine::Descriptor<WelcomeInGuildMessage>& d) {
    d.RequiredFields<&WelcomeInGuildMessage::_homeMessage>();
}

void WelcomeInGuildMessage::OnEnable() {
    auto* const local = GameServices::LocalData();
    // During a tutorial the flag stays set, so the welcome can still appear when the component is
    // enabled later.
    if (!local || !local->showWelcomeInGuildAnimation || GameServices::IsAnyTutorialActive()) return;
    // Cleared before the message is added, so enabling the component again doesn't repeat the
    // welcome.
    local->showWelcomeInGuildAnimation = false;
    HomeMessageConfig config;
    config.tag = "T_GM_WELCOME";
    config.tagIfDummyGm = "T_GM_WELCOME_DUMMY";
    config.priority = 99;
    config.animate = true;
    config.showBackpack = true;
    config.showGuildMaster = true;
    config.blockHomePopups = true;
    config.disableOnPanelClose = true;
    _homeMessage->AddOrUpdate("welcome_in_guild", std::make_shared<HomeMessageConfig>(std::move(config)));
}

}  // namespace client
