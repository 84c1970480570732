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

/// Owns the state tree, the live copy of the server's data. In each frame it merges all updates that have
/// arrived since the last frame, and then calls the response handler for them. In the next frame, one event
/// is raised for each class of top-level nodes that they contained.
class GameDataWarehouse final : public framework::ICustomService, public framework::IMainThreadTicker {
public:
    using ResponseHandler = std::function<void(const NetworkResponseArrived& response)>;

    ~GameDataWarehouse() override;

    /// From now on, `Tick` is called in each frame.
    void Initialize(IDataUpdateListener* dataUpdateListener, framework::ILogger& logger,
                    ResponseHandler onResponseArrived);

    /// Can be called on any thread.
    void OnNetworkDataReceived(NetworkResponse response);

    void Tick() override;

    /// Empties the top-level nodes without replacing them, so references to them stay valid. Also drops the
    /// responses that haven't been merged yet, because they belong to the cleared data.
    void ClearAllData();
    /// Returns the state tree as JSON, with secrets masked.
    std::string DumpData() const;

    Root& Data() { return _data; }
    const Root& Data() const { return _data; }

private:
    using Events = std::vector<std::shared_ptr<const framework::IEventData>>;

    std::vector<NetworkResponse> TakeResponses();
    void HandleSingleDataUpdate(Root& update, Events& events, std::vector<NetworkResponseArrived>& arrived);
    /// Returns false if merging failed. What had been merged by then stays.
    bool Update(Root& update);
    void ErrorHandler(const std::string& message);
    /// Runs the action. If it throws an exception, logs it and returns false.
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
