/*
 * Declares the function that makes the battle scene's types known.
 */
#pragma once

namespace engine {
class TypeRegistry;
}

namespace client {

void RegisterBattleScene(engine::TypeRegistry& types);

}  // namespace client
