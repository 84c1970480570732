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

/// Measures how long players wait. The server always hears how long the start took; the platform's tuner
/// hears of everything, where it is used.
class GamePerformanceManager final : public engine::Component,
                                     public IGameLoadingTimer,
                                     public IBattleLoadingTimer {
public:
    /// What the player waits for. The numbers are known outside.
    enum class Panel { Invalid = 0, None = 1, Loading = 2, Battle = 3 };
    /// A part of that.
    enum class Stage { Invalid = 0, None = 1, Analytics = 2, Network = 3, Instantiate = 4, Enable = 5 };

    static void Describe(engine::Descriptor<GamePerformanceManager>& d);
    GamePerformanceManager();
    ~GamePerformanceManager() override;

    void BeginGameLoading() override;
    void EndGameLoading() override;
    void BeginBattleLoading(bool isPanelInCache) override;
    void EndBattleLoading() override;

    /// A name is recorded once at a time.
    void StartRecording(const std::string& name, Stage stage);
    void FinishRecording(const std::string& name);

private:
    using Handle = platform::ILoadingTuner::Handle;

    void Awake() override;
    void Start() override;
    void OnApplicationPause(bool isPaused) override;

    /// Null unless it is used.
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
    /// When the start began, while it is measured.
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
