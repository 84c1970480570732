/*
 * Declares the registration function, with `TypeRegistry` forward-declared to avoid including its
 * header.
 */
#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

void RegisterBattlePreview(engine::TypeRegistry& types);

}  // namespace client
