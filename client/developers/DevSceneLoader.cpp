#include "client/developers/DevSceneLoader.h"

#include "engine/data/LoadScene.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace client {

void DevSceneLoader::Awake() {
    if (!framework::DeviceInfo::IsProdBuild) StartRoutine(Load());
}

engine::Routine DevSceneLoader::Load() {
    framework::Services::Log()->Info("loading scene: " + _sceneName);
    // Wait a frame, because the components of the current scene are still being initialized in this one.
    co_await engine::NextFrame();
    engine::AddScene(_sceneName);
}

}  // namespace client
