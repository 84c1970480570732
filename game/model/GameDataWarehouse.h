#pragma once

#include <functional>
#include <mutex>
#include <string>

#include "framework/core/ICustomService.h"
#include "framework/core/ILogger.h"
#include "framework/core/IMainThreadTicker.h"
#include "game/model/IDataUpdateListener.h"
#include "game/model/NetworkResponse.h"
#include "game/model/Root.h"

namespace game::model {

/// Owns the live copy of what the server has told. In every frame it merges all that has come since the last
/// one, then reports the answered requests; one event for each changed class of nodes follows in the next
/// frame.
class GameDataWarehouse final : public framework::ICustomService, public framework::IMainThreadTicker {
public:
    using ResponseHandler = std::function<void(const NetworkResponseArrived& response)>;

    ~GameDataWarehouse() override;

    /// From here on it ticks.
    void Initialize(IDataUpdateListener* dataUpdateListener, framework::ILogger& logger,
                    ResponseHandler onResponseArrived);

    /// On any thread.
    void OnNetworkDataReceived(NetworkResponse response);

    void Tick() override;

    /// Empties the nodes but leaves them in place, so that references to them stay good. Answers that wait to
    /// be merged belong to what is cleared, and go too.
    void ClearAllData();
    /// As JSON, without secrets.
    std::string DumpData() const;

    Root& Data() { return _data; }
    const Root& Data() const { return _data; }

private:
    using Events = std::vector<std::shared_ptr<const framework::IEventData>>;

    std::vector<NetworkResponse> TakeResponses();
    void HandleSingleDataUpdate(Root& update, Events& events, std::vector<NetworkResponseArrived>& arrived);
    /// False when it failed; what was merged until then stays.
    bool Update(Root& update);
    void ErrorHandler(const std::string& message);
    /// A failure costs only the action itself.
    template <class Action>
    bool Guard(Action&& action) const;

    IDataUpdateListener* _dataUpdateListener = nullptr;
    std::unique_ptr<framework::ILogger> _logger;
    ResponseHandler _onResponseArrived;

    std::mutex _sync;
    std::vector<NetworkResponse> _responses;

    Root _data;
};

}  // namespace game::model
