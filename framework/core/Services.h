#pragma once

#include <typeinfo>

namespace framework {

class EventsHub;
class ICustomService;
class Logger;
class ServiceLocator;

/// Gives all code access to the services. They exist only as long as the root component, so code that may run
/// without it must check for them.
namespace Services {

/// Returns null and reports an engine error if the services don't exist.
ServiceLocator* Core();
/// Returns the root logger. Null, with an engine error, if the services don't exist.
Logger* Log();
/// Returns null, without an error, if the services don't exist.
EventsHub* Events();
/// Whether the services exist.
bool Initialized();
/// Returns the service that is registered under the type. Null, without an error, if it isn't registered or
/// the services don't exist.
void* Find(const std::type_info& type);
/// Does nothing if the services don't exist.
void Add(const std::type_info& type, void* service, ICustomService* object);
void Remove(const std::type_info& type);
/// For `ServiceLocator` only, which sets null when it is destroyed.
void SetServiceLocator(ServiceLocator* locator);

}  // namespace Services
}  // namespace framework
