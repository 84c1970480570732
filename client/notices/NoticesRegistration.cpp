#include "client/notices/NoticesRegistration.h"

#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterNotices(engine::TypeRegistry& types) {
    types.Add<>();
}

}  // namespace client
