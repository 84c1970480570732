#include "engine/audio/AudioRegistration.h"

#include "engine/audio/AudioEmitter.h"
#include "engine/audio/AudioEvent.h"
#include "engine/audio/AudioMix.h"
#include "engine/data/TypeRegistry.h"

namespace engine {

void RegisterAudio(TypeRegistry& types) {
    types.Add<AudioEmitter>("AudioEmitter");
    types.AddAsset<AudioEvent>("AudioEvent");
    types.AddAsset<AudioMix>("AudioMix");
}

}  // namespace engine
