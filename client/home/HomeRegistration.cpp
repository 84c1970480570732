#include "client/home/HomeRegistration.h"

#include "client/home/BottomMenu.h"
#include "client/home/GuildMasterMessage.h"
#include "client/home/HomeFighters.h"
#include "client/home/HomePanel.h"
#include "client/home/SkirmishEnergyMessage.h"
#include "client/home/WelcomeInGuildMessage.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHome(engine::TypeRegistry& types) {
    types.Add<BottomMenu, HomeFighters, HomePanel>();
    types.Add<GuildMasterMessage, HomeMessage, HomeMessages, SkirmishEnergyMessage, WelcomeInGuildMessage>();
}

}  // namespace client
