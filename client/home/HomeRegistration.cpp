#include "client/home/HomeRegistration.h"

#include "client/home/BottomMenu.h"
#include "client/home/HomeFighters.h"
#include "client/home/HomePanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterHome(engine::TypeRegistry& types) {
    types.Add<BottomMenu, HomeFighters, HomePanel>();
}

}  // namespace client
