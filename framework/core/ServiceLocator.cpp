#include "framework/core/ServiceLocator.h"

#include <algorithm>
#include <iterator>
#include <mutex>

#include "engine/core/Engine.h"
#include "framework/core/BackgroundWorker.h"
#include "framework/core/Dispatcher.h"
#include "framework/core/EngineConsoleLogViewer.h"
#include "framework/core/FileStorage.h"
#include "framework/core/FrameCountProvider.h"
#include "framework/core/PersistentDataPathProvider.h"
#include "framework/core/Services.h"
#include "framework/core/ThreadPool.h"
#include "framework/core/TimestampGenerator.h"
#include "framework/core/UnixTimeProvider.h"

namespace framework {
namespace {

/// Returns the time source of the engine. If the engine uses its default one, returns an equal one that is
/// never destroyed, since threads may log after the engine's end.
const engine::TimeSource& GetTimeSource() {
    static const engine::TimeSource& realTime = *new engine::TimeSource;
    const engine::TimeSource* configured = engine::Engine::Current().Config().time;
    return configured ? *configured : realTime;
}

}  // namespace

std::unique_ptr<ServiceLocator> ServiceLocator::Create(
    std::unique_ptr<IApplicationController> applicationController, bool monitorThreads,
    std::unique_ptr<IDevTools> devTools, std::string gameVersion) {
    std::unique_ptr<ServiceLocator> locator(new ServiceLocator(
        std::move(applicationController), monitorThreads, std::move(devTools), std::move(gameVersion)));
    Services::SetServiceLocator(locator.get());
    return locator;
}

ServiceLocator::ServiceLocator(std::unique_ptr<IApplicationController> applicationController,
                               bool monitorThreads, std::unique_ptr<IDevTools> devTools,
                               std::string gameVersion)
    : _unixTimeProvider(std::make_unique<framework::UnixTimeProvider>(GetTimeSource())),
      _timestampGenerator(std::make_unique<framework::TimestampGenerator>(GetTimeSource())),
      _frameCountProvider(std::make_unique<framework::FrameCountProvider>()),
      _devTools(std::move(devTools)),
      _applicationController(std::move(applicationController)),
      _gameVersion(std::move(gameVersion)),
      _fileStorage(
          std::make_unique<framework::FileStorage>(PersistentDataPathProvider().GetPersistentDataPath())),
      _preferences(std::make_unique<engine::Preferences>(_fileStorage->PersistentDataPath())),
      _dispatcher(std::make_unique<framework::Dispatcher>(*_applicationController)),
      _logViewer(std::make_unique<EngineConsoleLogViewer>(*_dispatcher)),
      _logger(std::make_unique<framework::Logger>(*_unixTimeProvider, *_timestampGenerator,
                                                  *_frameCountProvider, *_fileStorage, *_logViewer)),
      _logFilesCleaner(std::make_unique<framework::LogFilesCleaner>(_logger->Files())),
      _threadPool(std::make_unique<ThreadPool>(*_logger, *_timestampGenerator, monitorThreads)),
      _backgroundWorker(std::make_unique<framework::BackgroundWorker>(*_threadPool, *_dispatcher, *_logger)),
      _eventsHub(std::make_unique<framework::EventsHub>(_logger.get(), _dispatcher.get())),
      _callDelayer(std::make_unique<framework::CallDelayer>(*_dispatcher, *_dispatcher, *_logger)),
      _deviceInfo(std::make_unique<framework::DeviceInfo>(*_preferences, *_logger, _devTools->Enabled())),
      _tickers{_dispatcher.get(), _threadPool.get(), _frameCountProvider.get()} {
    _fileStorage->SetLogger(_logger.get());
    // The dispatcher's own quit handler was added earlier, so it is called before this one: the last actions
    // that it runs may still use the threads.
    _applicationController->AddOnApplicationQuit(Bind<&ThreadPool::Shutdown>(_threadPool.get()));
    _eventsHub->SetLoggingEnabled(_devTools->Enabled());
    _logger->Info("Vorlith Core Service Locator created");
}

ServiceLocator::~ServiceLocator() {
    while (!_customServices.IsEmpty()) {
        const std::type_index last = std::prev(_customServices.end())->first;
        _customServices.Remove(last);
    }
    _fileStorage->SetLogger(nullptr);
    if (Services::Initialized() && Services::Core() == this) Services::SetServiceLocator(nullptr);
}

IFrameCountProvider& ServiceLocator::FrameCountProvider() const {
    return *_frameCountProvider;
}
IDispatcher& ServiceLocator::Dispatcher() const {
    return *_dispatcher;
}
IFileStorage& ServiceLocator::FileStorage() const {
    return *_fileStorage;
}
IMainThreadChecker& ServiceLocator::MainThreadChecker() const {
    return *_dispatcher;
}
IThreadPoolInfo& ServiceLocator::ThreadPoolInfo() const {
    return *_threadPool;
}

std::vector<ICustomService*> ServiceLocator::GetAllCustomServices() const {
    const std::shared_lock lock(_customServicesSync);
    std::vector<ICustomService*> services;
    for (const auto& [type, service] : _customServices)
        if (service.IsAlive()) services.push_back(service.object);
    return services;
}

void ServiceLocator::AddTicker(IMainThreadTicker* ticker) {
    if (ticker) _tickers.push_back(ticker);
}

void ServiceLocator::RemoveTicker(IMainThreadTicker* ticker) {
    const auto found = std::find(_tickers.begin(), _tickers.end(), ticker);
    if (found != _tickers.end()) _tickers.erase(found);
}

void ServiceLocator::Tick() {
    for (std::size_t i = 0; i < _tickers.size(); ++i) _tickers[i]->Tick();
}

bool ServiceLocator::Finish(std::chrono::milliseconds limit) {
    _dispatcher->OnAppQuit();
    _threadPool->Shutdown();
    const bool hasEnded = _threadPool->WaitForEnd(limit);
    _threadPool->Tick();
    return hasEnded;
}

ServiceLocator::CustomService::CustomService(void* s, ICustomService* o, std::shared_ptr<void> owner)
    : service(s), object(o), owned(std::move(owner)), sceneObject(dynamic_cast<engine::Object*>(o)) {
    isSceneObject = static_cast<bool>(sceneObject);
}

void ServiceLocator::Register(const std::type_info& type, CustomService service) {
    if (!service.object) return _logger->Warning("not adding null service");
    const std::type_info& runTimeType = typeid(*service.object);
    const std::string name =
        engine::TypeName(runTimeType) + (runTimeType == type ? "" : " as " + engine::TypeName(type));

    bool isAdded = false;
    {
        const std::lock_guard lock(_customServicesSync);
        const CustomService* known = _customServices.Find(type);
        isAdded = !known || !known->IsAlive();
        if (isAdded) {
            _customServices.Remove(type);
            _customServices.Set(type, std::move(service));
        }
    }
    if (!isAdded) return _logger->Error("service already added, skipping: " + name);
    _logger->Info("added custom service: " + name);
}

void ServiceLocator::RemoveService(const std::type_info& type) {
    if (Unregister(type)) _logger->Info("custom service removed: " + engine::TypeName(type));
}

bool ServiceLocator::Unregister(const std::type_info& type) {
    // The service is destroyed after the lock is released, because it may use other services.
    std::shared_ptr<void> owned;
    bool isFound = false;
    {
        const std::lock_guard lock(_customServicesSync);
        if (CustomService* service = _customServices.Find(type)) {
            isFound = service->IsAlive();
            owned = std::move(service->owned);
            _customServices.Remove(type);
        }
    }
    if (!isFound) _logger->Warning("custom service not found: " + engine::TypeName(type));
    return isFound;
}

void* ServiceLocator::Find(const std::type_info& type) const {
    const std::shared_lock lock(_customServicesSync);
    const CustomService* service = _customServices.Find(type);
    return service && service->IsAlive() ? service->service : nullptr;
}

void ServiceLocator::ReportMissing(const std::type_info& type) const {
    _logger->Error("cannot find service: " + engine::TypeName(type));
}

}  // namespace framework
