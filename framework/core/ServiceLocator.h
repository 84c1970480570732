#pragma once

#include <chrono>
#include <concepts>
#include <memory>
#include <shared_mutex>
#include <string>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/data/Preferences.h"
#include "framework/core/CallDelayer.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/EventsHub.h"
#include "framework/core/IApplicationController.h"
#include "framework/core/IBackgroundWorker.h"
#include "framework/core/ICustomService.h"
#include "framework/core/IDevTools.h"
#include "framework/core/IFrameCountProvider.h"
#include "framework/core/IMainThreadChecker.h"
#include "framework/core/IMainThreadTicker.h"
#include "framework/core/IThreadPoolInfo.h"
#include "framework/core/ITimestampGenerator.h"
#include "framework/core/IUnixTimeProvider.h"
#include "framework/core/LogFilesCleaner.h"
#include "framework/core/Logger.h"
#include "framework/core/OrderedMap.h"

namespace framework {

class Dispatcher;
class FileStorage;
class FrameCountProvider;
class ThreadPool;

/// Holds all services while the app runs. The built-in ones exist from the start and may be used on any
/// thread, unless their own comments restrict that; others are registered and removed by type. It also calls
/// the tickers in every frame.
class ServiceLocator final {
public:
    /// Creates the services and makes them available through `Services`. The engine must already exist.
    static std::unique_ptr<ServiceLocator> Create(
        std::unique_ptr<IApplicationController> applicationController, bool monitorThreads,
        std::unique_ptr<IDevTools> devTools, std::string gameVersion);
    ~ServiceLocator();

    IUnixTimeProvider& UnixTimeProvider() const { return *_unixTimeProvider; }
    ITimestampGenerator& TimestampGenerator() const { return *_timestampGenerator; }
    IFrameCountProvider& FrameCountProvider() const;
    framework::Logger& Logger() const { return *_logger; }
    ILogReader& LogReader() const { return _logger->Files(); }
    framework::LogFilesCleaner& LogFilesCleaner() const { return *_logFilesCleaner; }
    IApplicationController& ApplicationController() const { return *_applicationController; }
    IBackgroundWorker& BackgroundWorker() const { return *_backgroundWorker; }
    framework::CallDelayer& CallDelayer() const { return *_callDelayer; }
    IDevTools& DevTools() const { return *_devTools; }
    framework::DeviceInfo& DeviceInfo() const { return *_deviceInfo; }
    IFileStorage& FileStorage() const;
    engine::Preferences& Preferences() const { return *_preferences; }
    IDispatcher& Dispatcher() const;
    IMainThreadChecker& MainThreadChecker() const;
    IThreadPoolInfo& ThreadPoolInfo() const;
    framework::EventsHub& EventsHub() const { return *_eventsHub; }
    const std::string& GameVersion() const { return _gameVersion; }

    /// Registers a service under the given type, for example `AddService<ICoroutineRunner>(&runner)`. The
    /// owner must remove it before destroying it. A destroyed scene object counts as removed.
    template <std::derived_from<ICustomService> TService>
    void AddService(std::type_identity_t<TService>* service) {
        Register(typeid(TService), {service, service, nullptr});
    }
    /// Registers a service that the locator keeps alive until it is removed.
    template <std::derived_from<ICustomService> TService>
    void AddService(std::shared_ptr<std::type_identity_t<TService>> service) {
        TService* const object = service.get();
        Register(typeid(TService), {object, object, std::move(service)});
    }

    /// Returns null and logs an error if the service isn't registered.
    template <std::derived_from<ICustomService> TService>
    TService* GetService() const {
        TService* const service = TryGetService<TService>();
        if (!service) ReportMissing(typeid(TService));
        return service;
    }
    template <std::derived_from<ICustomService> TService>
    TService* TryGetService() const {
        return static_cast<TService*>(Find(typeid(TService)));
    }
    template <std::derived_from<ICustomService> TService>
    bool HasService() const {
        return TryGetService<TService>() != nullptr;
    }

    template <std::derived_from<ICustomService> TService>
    void RemoveService() {
        RemoveService(typeid(TService));
    }
    /// Removes the service that is registered under the type, even if it isn't `service`.
    template <std::derived_from<ICustomService> TService>
    void RemoveService(const std::type_identity_t<TService>* service) {
        if (!service) return _logger->Warning("trying to remove null service");
        Unregister(typeid(TService));
    }
    std::vector<ICustomService*> GetAllCustomServices() const;

    // These versions without templates are for `Services`, whose callers then don't need this whole header.
    void AddService(const std::type_info& type, void* service, ICustomService* object) {
        Register(type, {service, object, nullptr});
    }
    void RemoveService(const std::type_info& type);
    void* Find(const std::type_info& type) const;

    /// Tickers are called in every frame, in the order in which they were added. A ticker that is added
    /// during `Tick` is already called in the same frame.
    void AddTicker(IMainThreadTicker* ticker);
    void RemoveTicker(IMainThreadTicker* ticker);
    /// Calls all tickers. An exception skips the remaining ones and reaches the caller.
    void Tick();

    /// Shuts down the dispatcher and the thread pool, unless the quit notice has already done so, and waits
    /// for the background threads. Returns false if one of them is still running after `limit`; the services
    /// must then stay alive, because it may use them.
    bool Finish(std::chrono::milliseconds limit);

private:
    struct CustomService {
        CustomService(void* s, ICustomService* o, std::shared_ptr<void> owner);
        bool IsAlive() const { return !isSceneObject || sceneObject; }

        /// The service's address as the type under which it is registered.
        void* service;
        ICustomService* object;
        /// Keeps the service alive. Empty if the service belongs to another owner.
        std::shared_ptr<void> owned;
        bool isSceneObject;
        engine::Ref<engine::Object> sceneObject;
    };

    ServiceLocator(std::unique_ptr<IApplicationController> applicationController, bool monitorThreads,
                   std::unique_ptr<IDevTools> devTools, std::string gameVersion);

    void Register(const std::type_info& type, CustomService service);
    bool Unregister(const std::type_info& type);
    void ReportMissing(const std::type_info& type) const;

    // Each service may use those declared above it, and is destroyed before them.
    const std::unique_ptr<IUnixTimeProvider> _unixTimeProvider;
    const std::unique_ptr<ITimestampGenerator> _timestampGenerator;
    const std::unique_ptr<framework::FrameCountProvider> _frameCountProvider;
    const std::unique_ptr<IDevTools> _devTools;
    const std::unique_ptr<IApplicationController> _applicationController;
    const std::string _gameVersion;
    const std::unique_ptr<framework::FileStorage> _fileStorage;
    const std::unique_ptr<engine::Preferences> _preferences;
    const std::unique_ptr<framework::Dispatcher> _dispatcher;
    const std::unique_ptr<ILogViewer> _logViewer;
    const std::unique_ptr<framework::Logger> _logger;
    const std::unique_ptr<framework::LogFilesCleaner> _logFilesCleaner;
    const std::unique_ptr<ThreadPool> _threadPool;
    const std::unique_ptr<IBackgroundWorker> _backgroundWorker;
    const std::unique_ptr<framework::EventsHub> _eventsHub;
    const std::unique_ptr<framework::CallDelayer> _callDelayer;
    const std::unique_ptr<framework::DeviceInfo> _deviceInfo;

    std::vector<IMainThreadTicker*> _tickers;
    /// Protects the map, because threads look up services while the main thread adds and removes others.
    mutable std::shared_mutex _customServicesSync;
    OrderedMap<std::type_index, CustomService> _customServices;
};

}  // namespace framework
