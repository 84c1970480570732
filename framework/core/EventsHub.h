#pragma once

#include <atomic>
#include <concepts>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "framework/core/IDispatcher.h"
#include "framework/core/IEventData.h"
#include "framework/core/IEventListener.h"
#include "framework/core/ILogger.h"
#include "framework/core/WeakEvent.h"

namespace framework {

/// Delivers events to the listeners of exactly their class, not of its base classes. Events may be raised on
/// any thread; listeners are called later, on the main thread and in the same order. They aren't kept alive,
/// and must subscribe and unsubscribe on the main thread.
class EventsHub {
public:
    /// Without a dispatcher, events are dropped. `logger` may be null.
    EventsHub(ILogger* logger, IDispatcher* dispatcher);

    /// Does nothing if the listener is null or already subscribed.
    template <std::derived_from<IEventData> TData, std::derived_from<IEventListener<TData>> TListener>
    void Subscribe(TListener* listener) {
        std::unique_ptr<Box>& box = _boxes[typeid(TData)];
        if (!box) box = std::make_unique<BoxOf<TData>>();
        static_cast<BoxOf<TData>&>(*box).event.template Subscribe<&IEventListener<TData>::OnEvent>(listener);
    }
    template <std::derived_from<IEventData> TData, std::derived_from<IEventListener<TData>> TListener>
    void Unsubscribe(TListener* listener) {
        const auto box = _boxes.find(typeid(TData));
        if (box == _boxes.end()) return;
        static_cast<BoxOf<TData>&>(*box->second)
            .event.template Unsubscribe<&IEventListener<TData>::OnEvent>(listener);
    }

    void Rise(std::shared_ptr<const IEventData> data);
    /// Raises the events one by one, in this order.
    void Rise(const std::vector<std::shared_ptr<const IEventData>>& multipleData);

    /// Sets whether every event is written to the log. Off by default; `ServiceLocator` turns it on if the
    /// developer tools are enabled.
    void SetLoggingEnabled(bool enabled) { _loggingEnabled = enabled; }

private:
    /// The listeners to one class of events.
    struct Box {
        virtual ~Box() = default;
        virtual void Raise(const IEventData& data) const = 0;
    };
    template <class TData>
    struct BoxOf final : Box {
        void Raise(const IEventData& data) const override { event.Raise(static_cast<const TData&>(data)); }
        WeakEvent<TData> event;
    };

    void RiseInternal(const IEventData* data) const;

    const std::unique_ptr<ILogger> _logger;
    IDispatcher* const _dispatcher;
    std::atomic<bool> _loggingEnabled{false};
    std::unordered_map<std::type_index, std::unique_ptr<Box>> _boxes;
};

}  // namespace framework
