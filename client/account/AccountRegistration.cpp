#include "client/account/AccountRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterAccount(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
