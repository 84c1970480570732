/*
 * Adds the emitter as a component type, and events and the mix as asset types.
 */
#include "engine/audio/AudioRegistration.h"

#include "engine/audio/AudioEmitter.h"
#include "engine/audio/AudioEvent.h"
#include "engine/audio/AudioMix.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

void RegisterAudio(TypeRegistry& types) {
    types.Add<AudioEmitter>();
    types.AddAssets<AudioEvent, AudioMix>();
}

}  // namespace engine
