#include "framework/core/EventsHub.h"

#include <utility>

#include "engine/data/TypeInfo.h"
#include "framework/core/Format.h"

namespace framework {

EventsHub::EventsHub(ILogger* logger, IDispatcher* dispatcher)
    : _logger(logger ? logger->GetWrapper("EVENTS_HUB") : nullptr), _dispatcher(dispatcher) {}

void EventsHub::Rise(std::shared_ptr<const IEventData> data) {
    if (!_dispatcher) return;
    _dispatcher->TryExecuteOnMainThreadAsync([this, data = std::move(data)] { RiseInternal(data.get()); });
}

void EventsHub::Rise(const std::vector<std::shared_ptr<const IEventData>>& multipleData) {
    if (multipleData.empty()) {
        if (_logger) _logger->Warning("multiple events is null or empty");
        return;
    }
    if (_loggingEnabled && _logger)
        _logger->Info(SafeFormat("rising multiple events, count: {0}", multipleData.size()));
    for (const auto& data : multipleData) Rise(data);
}

void EventsHub::RiseInternal(const IEventData* data) const {
    if (!data) {
        if (_logger) _logger->Warning("neglecting null event");
        return;
    }
    const std::type_info& type = typeid(*data);
    if (_loggingEnabled && _logger)
        _logger->Info(SafeFormat("rising event: {0}\n{1}", engine::ShortName(type), data->ToString()));
    if (const auto box = _boxes.find(type); box != _boxes.end()) box->second->Raise(*data);
}

}  // namespace framework
