/*
 * Queues responses from the network and merges them into the state tree on the ticking thread.
 * Each tick takes the whole queue, merges the updates in order of arrival, and collects the
 * changed nodes and a result for each request. The nodes then go to the events hub as events, and
 * after that the handler gets the results. Only the queue is guarded by the mutex, so the tree
 * itself must not be touched from network threads.
 */
#include "game/model/GameDataWarehouse.h"

#include <algorithm>

#include "framework/core/SecretMask.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"

namespace game::model {

GameDataWarehouse::~GameDataWarehouse() {
    // The ticker is registered as a raw pointer, so it has to be removed before this object is
    // gone.
    if (framework::Services::Initialized()) framework::Services::Core()->RemoveTicker(this);
}

void GameDataWarehouse::Initialize(IDataUpdateListener* dataUpdateListener, framework::ILogger& logger,
                                   ResponseHandler onResponseArrived) {
    _dataUpdateListener = dataUpdateListener;
    _logger = logger.GetWrapper("DATA_WH");
    _onResponseArrived = std::move(onResponseArrived);
    // Registered last, because `Tick` uses the logger without checking it.
    if (framework::Services::Initialized()) framework::Services::Core()->AddTicker(this);
}

void GameDataWarehouse::OnNetworkDataReceived(NetworkResponse response) {
    const std::lock_guard lock(_sync);
    _responses.push_back(std::move(response));
}

void GameDataWarehouse::Tick() {
    // The lock is held only while the queue is swapped out, not during the merge. Responses that
    // arrive meanwhile wait for the next tick.
    const std::vector<NetworkResponse> responses = TakeResponses();
    if (responses.empty()) return;

    Events events;
    std::vector<NetworkResponseArrived> arrived;
    for (const NetworkResponse& response : responses)
        for (const std::shared_ptr<Root>& update : response.dataUpdates)
            if (update) HandleSingleDataUpdate(*update, events, arrived);

    std::string types = "types:";
    for (const auto& event : events) types += "\n" + event->ToString();
    _logger->Info(types);
    if (framework::Services::Initialized()) framework::Services::Core()->EventsHub().Rise(events);
    if (!_onResponseArrived) return;
    // Each call is guarded separately, so an exception in one doesn't keep the remaining results
    // from the handler.
    for (const NetworkResponseArrived& response : arrived) Guard([&] { _onResponseArrived(response); });
}

std::vector<NetworkResponse> GameDataWarehouse::TakeResponses() {
    const std::lock_guard lock(_sync);
    return std::exchange(_responses, {});
}

void GameDataWarehouse::HandleSingleDataUpdate(Root& update, Events& events,
                                               std::vector<NetworkResponseArrived>& arrived) {
    const bool isMerged = Update(update);
    const auto& updated = _data.GetLastUpdated();
    // A failed merge goes on even if no node was updated, so that the handler is told of the
    // failure.
    if (updated.empty() && isMerged) return;

    for (const framework::Bridge::Updated& change : updated) {
        const auto& node = std::get<std::shared_ptr<framework::Bridge>>(change);
        const framework::IEventData& changed = *node;
        const auto isSameType = [&changed](const std::shared_ptr<const framework::IEventData>& event) {
            // `typeid` needs the dereferenced object to give its dynamic class. On the pointers,
            // it would be the same for all events.
            const framework::IEventData& raised = *event;
            return typeid(raised) == typeid(changed);
        };
        if (std::ranges::none_of(events, isSameType)) events.push_back(node);
    }
    const framework::Text error = ValueOf(update.error);
    const bool isRefused = error && !error->empty();
    if (isRefused) ErrorHandler(*error);
    // A negative request id becomes 0. Success takes both a merge without an exception and no
    // error from the server.
    arrived.push_back({std::max(ValueOf(update.reqId), 0), isMerged && !isRefused});
}

bool GameDataWarehouse::Update(Root& update) {
    // The listener runs before the merge, so it can compare the update with the old data. If it
    // throws a standard exception, the merge still takes place.
    if (_dataUpdateListener) Guard([&] { _dataUpdateListener->OnDataUpdate(update, _data); });
    return Guard([&] { _data.Update(update); });
}

void GameDataWarehouse::ErrorHandler(const std::string& message) {
    _logger->Error("game error: " + message);
    RaiseEvent<GameStateEventData>(GameState::Critical, message);
}

template <class Action>
bool GameDataWarehouse::Guard(Action&& action) const {
    try {
        action();
        return true;
    } catch (const std::exception&) {
        _logger->Exception(std::current_exception());
        return false;
    }
}

void GameDataWarehouse::ClearAllData() {
    TakeResponses();
    _data.Clear();
}

std::string GameDataWarehouse::DumpData() const {
    return framework::MaskSecrets(_data.Write().Write());
}

}  // namespace game::model
