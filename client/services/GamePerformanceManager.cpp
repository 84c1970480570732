/*
 * Measures loading in groups, of which one is open at a time, and in named recordings that are
 * marked with the current group. A start stores the tuner's handle, and the finish with the same
 * panel or name uses it up. Without a tuner, groups and recordings do nothing. The duration of the
 * game's start is timed separately and reaches the analytics parameters even then.
 */
#include "client/services/GamePerformanceManager.h"

#include <cmath>

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "game/localdata/LocalDataManager.h"
#include "game/network/AnalyticsParameters.h"
#include "platform/system/ISystem.h"

namespace client {
namespace {

using platform::LoadingAnnotation;
using platform::LoadingMetadata;
using Panel = GamePerformanceManager::Panel;
using Stage = GamePerformanceManager::Stage;

constexpr std::int32_t MAIN_SCENE = 1;
constexpr const char* BATTLE = "Battle";

// The enum numbers are passed on unchanged: `Panel::Battle` with `Stage::Instantiate` gives {1, 3,
// 4}.
LoadingAnnotation Annotate(Panel panel, Stage stage) {
    return {MAIN_SCENE, static_cast<std::int32_t>(panel), static_cast<std::int32_t>(stage)};
}

LoadingMetadata::State StateOfStart(const game::LocalDataManager& localData) {
    // Tested before the other flag, because a first start could otherwise be reported as a cold
    // one.
    if (localData.firstGameStartEver.Get()) return LoadingMetadata::State::FirstRun;
    return localData.firstGameLoadingPanel ? LoadingMetadata::State::ColdStart
                                           : LoadingMetadata::State::HotStart;
}

LoadingMetadata::Network CurrentNetwork(engine::Engine& engine) {
    using platform::NetworkReachability;
    // A missing system service counts as not reachable and so ends up as `Unspecified`.
    const auto* const system = engine.Find<platform::ISystem>();
    switch (system ? system->GetReachability() : NetworkReachability::NotReachable) {
        case NetworkReachability::ReachableViaLocalAreaNetwork:
            return LoadingMetadata::Network::Wifi;
        case NetworkReachability::ReachableViaCarrierDataNetwork:
            return LoadingMetadata::Network::Cellular;
        default:
            return LoadingMetadata::Network::Unspecified;
    }
}

}  // namespace

void GamePerformanceManager::Describe(engine::Descriptor<GamePerformanceManager>& d) {
    d.Fields<&GamePerformanceManager::_useAndroidPerformanceTuner,
             &GamePerformanceManager::_verboseLogging>();
}

GamePerformanceManager::GamePerformanceManager() = default;

GamePerformanceManager::~GamePerformanceManager() = default;

void GamePerformanceManager::BeginGameLoading() {
    const auto* const localData = GameServices::LocalData();
    if (!localData) return;
    StartGroup(Panel::Loading, {StateOfStart(*localData), CurrentNetwork(GetEngine())});
    // Timed only while `firstGameLoadingPanel` is set, so a later loading in the same run gives no
    // duration.
    if (localData->firstGameLoadingPanel) _gameLoadingStart = GetEngine().GetClock().RealTime();
}

void GamePerformanceManager::EndGameLoading() {
    constexpr int MILLISECONDS = 1000;
    // Taking the value also clears it, so a second call can't report the same start again.
    if (const auto start = std::exchange(_gameLoadingStart, std::nullopt)) {
        // The clock counts seconds and the parameter milliseconds: from 10.0 to 12.3456 gives 2346
        // after rounding.
        if (auto* const parameters = GameServices::GetService<game::AnalyticsParameters>())
            parameters->startDuration =
                std::llround((GetEngine().GetClock().RealTime() - *start) * MILLISECONDS);
        // Cleared only when a timed loading ends, so one that is broken off leaves the flag set.
        if (auto* const localData = GameServices::LocalData()) localData->firstGameStartEver.Set(false);
    }
    FinishGroup(Panel::Loading);
}

void GamePerformanceManager::BeginBattleLoading(bool isPanelInCache) {
    // The group has to start first, because the recording is marked with `_currentPanel`.
    StartGroup(Panel::Battle,
               {isPanelInCache ? LoadingMetadata::State::HotStart : LoadingMetadata::State::ColdStart});
    StartRecording(BATTLE, Stage::Instantiate);
}

void GamePerformanceManager::EndBattleLoading() {
    FinishRecording(BATTLE);
    FinishGroup(Panel::Battle);
}

void GamePerformanceManager::StartRecording(const std::string& name, Stage stage) {
    auto* const tuner = Tuner();
    if (!tuner) return;
    VerboseLog("start record: " + name);
    if (name.empty()) return _logger->Warning("cannot record invalid asset");
    if (const auto running = _loadingResults.find(name); running != _loadingResults.end()) {
        _logger->Warning("asset " + name + " already recorded, restarting");
        // The new handle replaces the old one in the map below. Without this stop, the old
        // recording would go on with no handle left to end it.
        tuner->StopRecording(running->second);
    }
    // If the `Loading` group is open, a recording of `Stage::Analytics` is marked {1, 2, 2}.
    // Without an open group, the panel is `None`.
    _loadingResults[name] = tuner->StartRecording({}, Annotate(_currentPanel, stage));
}

void GamePerformanceManager::FinishRecording(const std::string& name) {
    auto* const tuner = Tuner();
    if (!tuner) return;
    VerboseLog("finish record: " + name);
    if (name.empty()) return _logger->Warning("cannot finish record invalid asset");
    // `extract` finds and removes the entry in one step, so a second finish under the same name
    // gets a warning and doesn't stop the handle twice.
    const auto recording = _loadingResults.extract(name);
    if (!recording) return _logger->Warning("cannot find result to stop " + name);
    tuner->StopRecording(recording.mapped());
}

void GamePerformanceManager::Awake() {
    // `Start` and the measuring methods use the logger without a check, so it has to exist before
    // them.
    _logger = framework::Services::Log()->GetWrapper("ANDROID_PERF_TUNER");
    GameServices::AddService<IGameLoadingTimer>(this);
    GameServices::AddService<IBattleLoadingTimer>(this);
}

void GamePerformanceManager::Start() {
    auto* const tuner = Tuner();
    if (!tuner) return;
    _logger->Info("started with code: " + std::string(engine::EnumName(tuner->Start())));
    tuner->SetOnUploaded(framework::Bind(this, [this](const std::string& request) {
        _logger->Info("telemetry uploaded with request name: " + request);
    }));
    tuner->SetOnFidelityParameters(framework::Bind(
        this, [this](const std::string& parameters) { _logger->Info("fidelity params: " + parameters); }));
}

void GamePerformanceManager::OnApplicationPause(bool /*isPaused*/) {
    if (Tuner()) _gameLoadingStart.reset();
}

platform::ILoadingTuner* GamePerformanceManager::Tuner() const {
    // Looked up on each call and not kept, so callers have to test the result for null each time.
    return _useAndroidPerformanceTuner ? GetEngine().Find<platform::ILoadingTuner>() : nullptr;
}

void GamePerformanceManager::StartGroup(Panel panel, const LoadingMetadata& metadata) {
    auto* const tuner = Tuner();
    if (!tuner) return;
    const std::string name(engine::EnumName(panel));
    VerboseLog("starting group: " + name);
    // Starting `Battle` while `Loading` is open stops `Loading`. A later
    // `FinishGroup(Panel::Loading)` then only logs a warning, and `Battle` goes on.
    if (_currentPanel != Panel::None) {
        _logger->Warning(
            framework::SafeFormat("not finished {0} group, restarting...", engine::EnumName(_currentPanel)));
        tuner->StopGroup(_groupResult);
    }
    // The group covers the whole wait, so it has no stage; stages belong to the recordings.
    _groupResult = tuner->StartGroup(metadata, Annotate(panel, Stage::None));
    _currentPanel = panel;
}

void GamePerformanceManager::FinishGroup(Panel panel) {
    auto* const tuner = Tuner();
    if (!tuner) return;
    VerboseLog("finishing group: " + std::string(engine::EnumName(panel)));
    // A finish for another panel must not stop the open group, because `_groupResult` belongs to
    // `_currentPanel`.
    if (panel != _currentPanel)
        return _logger->Warning(framework::SafeFormat(
            "cannot stop {0} group, current {1}", engine::EnumName(panel), engine::EnumName(_currentPanel)));
    tuner->StopGroup(_groupResult);
    // `None` marks `_groupResult` as used up, so the next group starts without stopping it again.
    _currentPanel = Panel::None;
}

void GamePerformanceManager::VerboseLog(const std::string& text) const {
    if (_verboseLogging && framework::Services::Core()->DevTools().Enabled()) _logger->Info(text);
}

}  // namespace client
