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

/// Carries events from whoever raises them, on any thread, to all who listen to just their class: base
/// classes don't count. Delivery is always later than the raising and on the main thread, in the order of
/// raising. Listeners are not kept alive; they come and go on the main thread.
class EventsHub {
public:
    /// Without a dispatcher events are dropped. The logger may be null.
    EventsHub(ILogger* logger, IDispatcher* dispatcher);

    /// A second subscription of the same listener changes nothing, a null listener neither.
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
    /// Each for itself, in this order.
    void Rise(const std::vector<std::shared_ptr<const IEventData>>& multipleData);

    /// Writes every event to the log; off at first.
    void SetLoggingEnabled(bool enabled) { _loggingEnabled = enabled; }

private:
    /// The listeners of one class of events.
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
