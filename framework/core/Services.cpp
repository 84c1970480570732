#include "framework/core/Services.h"

#include <atomic>

#include "engine/core/Log.h"
#include "framework/core/ServiceLocator.h"

namespace framework::Services {
namespace {

std::atomic<ServiceLocator*> instance{nullptr};

}  // namespace

ServiceLocator* Core() {
    ServiceLocator* locator = instance;
    if (!locator) engine::log::Error("MISSING SERVICE LOCATOR");
    return locator;
}

Logger* Log() {
    ServiceLocator* locator = Core();
    return locator ? &locator->Logger() : nullptr;
}

EventsHub* Events() {
    ServiceLocator* locator = instance;
    return locator ? &locator->EventsHub() : nullptr;
}

bool Initialized() {
    return instance != nullptr;
}

void* Find(const std::type_info& type) {
    const ServiceLocator* const locator = instance;
    return locator ? locator->Find(type) : nullptr;
}

void Add(const std::type_info& type, void* service, ICustomService* object) {
    if (ServiceLocator* const locator = instance) locator->AddService(type, service, object);
}

void Remove(const std::type_info& type) {
    if (ServiceLocator* const locator = instance) locator->RemoveService(type);
}

void SetServiceLocator(ServiceLocator* locator) {
    instance = locator;
}

}  // namespace framework::Services
