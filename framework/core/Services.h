#pragma once

#include <typeinfo>

namespace framework {

class EventsHub;
class ICustomService;
class Logger;
class ServiceLocator;

/// The way to the services from everywhere. There are none before the root component has started, and callers
/// then skip what they wanted.
namespace Services {

/// Null, with an engine error, when there is none.
ServiceLocator* Core();
/// The root logger, likewise.
Logger* Log();
/// Null, without an error, when there is none.
EventsHub* Events();
/// Asks without the error.
bool Initialized();
/// The service that is registered under the type; null, without an error, when nobody has registered one yet
/// or there are no services at all.
void* Find(const std::type_info& type);
/// Nothing where there are no services.
void Add(const std::type_info& type, void* service, ICustomService* object);
void Remove(const std::type_info& type);
void SetServiceLocator(ServiceLocator* locator);

}  // namespace Services
}  // namespace framework
