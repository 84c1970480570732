#include "framework/core/DoNotDestroyOnLoad.h"

#include "engine/core/Node.h"

namespace framework {

void DoNotDestroyOnLoad::Awake() {
    Owner().KeepAcrossScenes();
}

}  // namespace framework
