/*
 * Ties the lifetime of the services to a component. Initialize creates them first, since the
 * logger and the components added to the owner depend on them, and then lets a component tick
 * them. OnDestroy gives background threads a limited time to end, and otherwise leaves the
 * services in memory.
 */
#include "framework/core/VorlithInitializer.h"

#include <chrono>

#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "framework/core/ApplicationController.h"
#include "framework/core/CoroutineRunner.h"
#include "framework/core/DevTools.h"
#include "framework/core/DoNotDestroyOnLoad.h"
#include "framework/core/EngineLogsConnector.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/TickBehaviour.h"

namespace framework {
namespace {

constexpr int KEPT_LOGS = 4;

std::string Describe(const DeviceInfo& device) {
    const auto locale = device.Locale();
    return SafeFormat(
        "Device Info\nplatform: {0}\nmodel: {1}\ntype: {2}\ngfx: {3}\nos: {4}\nname: {5}\nid: {6}\nlocale:\n"
        "country code: {7}\nlanguage code: {8}\ntime zone name: {9}\n",
        DeviceInfo::PlatformName, device.Model(), device.Type(), device.GraphicsDeviceName(),
        device.OperatingSystem(), device.Name(), device.DeviceId(), locale->CountryCode(),
        locale->LanguageCode(), locale->TimeZoneName());
}

}  // namespace

VorlithInitializer::VorlithInitializer() = default;

VorlithInitializer::~VorlithInitializer() = default;

void VorlithInitializer::Initialize() {
    _services = ServiceLocator::Create(std::make_unique<ApplicationController>(), false,
                                       std::make_unique<DevTools>(), GameVersion());
    Logger& logger = _services->Logger();
    _services->AddService<EngineLogsConnector>(std::make_shared<EngineLogsConnector>(logger));

    Owner().Add<DoNotDestroyOnLoad>();
    auto& runner = Owner().Add<CoroutineRunner>();
    // The services get only a pointer to the runner, which was added to the owner.
    _services->AddService<ICoroutineRunner>(&runner);
    _services->CallDelayer().Initialize(&runner);
    // The action captures a plain pointer, so `_services` must not be replaced while the component
    // ticks.
    Owner().Add<TickBehaviour>().Setup([services = _services.get()] { services->Tick(); });

    logger.Info("Vorlith initialized, game version " + GameVersion());
    logger.Info(Describe(_services->DeviceInfo()));
    const int removedLogs = _services->LogFilesCleaner().CleanUp(KEPT_LOGS);
    if (removedLogs > 0) logger.Info(SafeFormat("removed old log files count: {0}", removedLogs));
}

void VorlithInitializer::OnDestroy() {
    constexpr std::chrono::seconds PATIENCE(5);
    // Without Initialize there is nothing to finish. After a successful Finish, the services are
    // left to the destructor.
    if (!_services || _services->Finish(PATIENCE)) return;
    engine::log::Error("background threads are still running, so their services stay in memory");
    // The services won't be destroyed after the release, so the log files are flushed here, with
    // the same limit.
    _services->Logger().Files().Flush(PATIENCE);
    // Giving up ownership skips the destructors, which would wait for the threads, and keeps the
    // objects that those threads still use.
    static_cast<void>(_services.release());
}

}  // namespace framework
