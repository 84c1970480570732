#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "client/core/IBattleLoadingTimer.h"
#include "client/core/IGameLoadingTimer.h"
#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "platform/tuner/ILoadingTuner.h"

namespace framework {
class ILogger;
}

namespace client {

/// Measures loading times. The duration of the game's start is sent to the server. If the platform's tuner is
/// used, it gets all measurements.
class GamePerformanceManager final : public engine::Component,
                                     public IGameLoadingTimer,
                                     public IBattleLoadingTimer {
public:
    /// What the player is waiting for. Outside services know these numbers, so don't change them.
    enum class Panel { Invalid = 0, None = 1, Loading = 2, Battle = 3 };
    /// The part of the loading that is measured. Outside services know these numbers, too.
    enum class Stage { Invalid = 0, None = 1, Analytics = 2, Network = 3, Instantiate = 4, Enable = 5 };

    static void Describe(engine::Descriptor<GamePerformanceManager>& d);
    GamePerformanceManager();
    ~GamePerformanceManager() override;

    void BeginGameLoading() override;
    void EndGameLoading() override;
    void BeginBattleLoading(bool isPanelInCache) override;
    void EndBattleLoading() override;

    /// Restarts the recording if one with this name is running.
    void StartRecording(const std::string& name, Stage stage);
    void FinishRecording(const std::string& name);

private:
    using Handle = platform::ILoadingTuner::Handle;

    void Awake() override;
    void Start() override;
    void OnApplicationPause(bool isPaused) override;

    /// Null unless the tuner is used.
    platform::ILoadingTuner* Tuner() const;
    void StartGroup(Panel panel, const platform::LoadingMetadata& metadata);
    void FinishGroup(Panel panel);
    void VerboseLog(const std::string& text) const;

    bool _useAndroidPerformanceTuner = false;
    bool _verboseLogging = false;

    std::unique_ptr<framework::ILogger> _logger;
    Panel _currentPanel = Panel::None;
    Handle _groupResult = 0;
    std::map<std::string, Handle> _loadingResults;
    /// When the game's start began, in seconds of real time. Empty unless it is being measured.
    std::optional<double> _gameLoadingStart;
};

}  // namespace client

template <>
struct engine::EnumNames<client::GamePerformanceManager::Panel> {
    using Panel = client::GamePerformanceManager::Panel;
    static constexpr std::pair<std::string_view, Panel> VALUES[] = {{"Invalid", Panel::Invalid},
                                                                    {"None", Panel::None},
                                                                    {"Loading", Panel::Loading},
                                                                    {"Battle", Panel::Battle}};
};
