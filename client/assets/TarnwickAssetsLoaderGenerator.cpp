/*
 * Supplies the asset loading with the server's lists of graphics and holds back the login while
 * they are being updated. Awake puts DownloadAndContinue in front of the login.
 * DownloadQualityGraphicsList turns the list in the state tree into an entry of _files, from which
 * both Convert methods answer. If a download fails, TryAgain repeats the update until a list for
 * the current quality arrives. A restart of the game drops whatever is pending.
 */
#include "client/assets/TarnwickAssetsLoaderGenerator.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "framework/assets/AssetsAvailableEventData.h"
#include "framework/core/Bind.h"
#include "framework/core/CallAfter.h"
#include "framework/core/DeviceInfo.h"
#include "framework/core/Format.h"
#include "framework/core/GameVersion.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Root.h"

namespace client {

using framework::AssetInfo;
using game::model::GameState;
using game::model::Root;

namespace {

// Part of the request for the list of graphics. A platform other than the two phone systems still
// gets a valid request, with "unknown" as its name.
constexpr std::string_view PlatformName() {
    switch (framework::DeviceInfo::Platform) {
        case framework::Platform::IOS:
            return "Ios";
        case framework::Platform::Android:
            return "Android";
        default:
            return "unknown";
    }
}

}  // namespace

// The login is hooked only here, so the Gameplay service must exist before this component awakes.
// Otherwise the login doesn't wait for the lists.
void TarnwickAssetsLoaderGenerator::Awake() {
    if (auto* const game = GameServices::Gameplay())
        game->serverActions.AddBeforeLogin(
            framework::Bind<&TarnwickAssetsLoaderGenerator::DownloadAndContinue>(this));
    Listen(this);
}

// Finds nothing until the list for the current quality has arrived, so an empty result doesn't
// prove that the server lacks the file.
std::optional<AssetInfo> TarnwickAssetsLoaderGenerator::Convert(std::uint64_t fileId) const {
    const FileList* const files = Files();
    if (!files) return std::nullopt;
    const auto name = files->names.find(fileId);
    if (name == files->names.end()) return std::nullopt;
    return AssetInfo{.id = fileId, .fileName = name->second};
}

// Goes from the short name to the id and from there to the file name. If the server lists id 7
// first as x.png with the short name x, then as y.png with y, both short names lead to id 7 and so
// to x.png.
std::optional<AssetInfo> TarnwickAssetsLoaderGenerator::Convert(std::string_view shortName) const {
    const FileList* const files = Files();
    if (!files) return std::nullopt;
    const auto id = files->ids.find(std::string(shortName));
    return id == files->ids.end() ? std::nullopt : Convert(id->second);
}

// Empty both if nothing has been stored yet and if there is no local data, so callers can't tell
// these cases apart.
std::string TarnwickAssetsLoaderGenerator::StreamingAssetsInstalledVersion() const {
    auto* const localData = GameServices::LocalData();
    return localData ? localData->streamingAssetsInstalledVersion.Get().value_or("") : "";
}

void TarnwickAssetsLoaderGenerator::SetStreamingAssetsInstalledVersion(std::string version) {
    if (auto* const localData = GameServices::LocalData())
        localData->streamingAssetsInstalledVersion.Set(std::move(version));
}

void TarnwickAssetsLoaderGenerator::OnEvent(const game::model::AssetsTimestamp&) {
    if (auto* const graphics = GraphicFilesHelper()) graphics->UpdateIfRequired();
}

void TarnwickAssetsLoaderGenerator::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state != GameState::SoftReloadStarted && event.state != GameState::Startup) return;
    // In both cases, pending requests are dropped, including those for the lists. The login that follows
    // requests the lists again.
    StopRoutine(_waitCoroutine);
    if (auto* const graphics = GraphicFilesHelper()) graphics->Abandon();
}

std::optional<std::string> TarnwickAssetsLoaderGenerator::GetAssetsServerUrl() const {
    auto* const game = GameServices::Gameplay();
    // The stored address is replaced only if the game has one at the moment. The result is
    // therefore empty only until the first address is known.
    if (auto url = game ? game->serverActions.GetGraphicsServerUrl() : std::nullopt) _assetsServerUrl = url;
    return _assetsServerUrl;
}

// Gives 0 while there is no data or the server hasn't sent a timestamp.
std::int64_t TarnwickAssetsLoaderGenerator::GetFilesUpdatedTimestamp() const {
    const auto* const data = GameServices::Data();
    return data && data->assetsTimestamp ? data->assetsTimestamp->Value() : 0;
}

// Reports a failure by passing nullopt to onDownloaded, also when there is no Gameplay service, so
// the caller isn't left waiting for an answer.
void TarnwickAssetsLoaderGenerator::DownloadQualityGraphicsList(
    framework::DeviceGraphicsQuality quality, framework::GraphicFilesHelper::OnDownloaded onDownloaded) {
    auto* const game = GameServices::Gameplay();
    if (!game) return onDownloaded(std::nullopt);
    const auto updateNumber = [] {
        const auto* const list = GameServices::Data(&Root::graphicFiles);
        return list ? list->UpdateNumber() : 0;
    };
    // The former number is read here, before the request is sent. If it was 4 and is still 4 after
    // a successful response, no new list came and the download counts as failed; with 5, the list
    // is taken. A failure starts TryAgain only if it isn't running yet, because a second routine
    // would begin again with the shortest pause.
    const auto take = [=, this, former = updateNumber()](bool success) {
        // The response may lack a list. The stored list is then an older one, which may be for another
        // quality.
        if (!success || updateNumber() == former) {
            // The game continues without these pictures in the meantime.
            if (!_nextTry) _nextTry = StartRoutine(TryAgain());
            return onDownloaded(std::nullopt);
        }
        // The same entries are collected twice: `all` goes to the caller, while `files` stays here
        // for the lookups by id and short name.
        framework::GraphicFilesHelper::Files all;
        FileList files;
        for (const auto& file : GameServices::Data()->graphicFiles->Value()) {
            const std::string name = file->name.value_or("");
            all[file->id] = {.id = file->id, .name = name, .quality = file->quality};
            files.names.emplace(file->id, name);
            files.ids.emplace(file->shortName.value_or(""), file->id);
        }
        // Replaces the whole list of this quality, so files that the server has stopped listing
        // disappear. This must happen before the event below, whose listeners may look up pictures
        // at once.
        _files[quality] = std::move(files);
        // A list for another quality is stored too, but it doesn't help Convert, so the retries go
        // on and no event is raised.
        if (quality == GetQuality()) {
            StopRoutine(_nextTry);
            game::model::RaiseEvent<framework::AssetsAvailableEventData>();
        }
        onDownloaded(std::move(all));
    };
    game->serverActions.DownloadGraphics(framework::GameVersion::VersionString(), PlatformName(),
                                         static_cast<std::int32_t>(quality), framework::Bind(this, take));
}

std::string TarnwickAssetsLoaderGenerator::GameVersion() const {
    return framework::GameVersion::VersionString();
}

void TarnwickAssetsLoaderGenerator::OnRecovery() {
    // The event redraws heroes, so wait for the player's data: while the game is restarting, it isn't known
    // what they wear.
    const auto isPlayerKnown = [] { return MyId() != 0; };
    StartRoutine(framework::CallAfter(engine::Until(isPlayerKnown), [] {
        game::model::RaiseEvent<framework::AssetsAvailableEventData>();
    }));
}

// Calls onFinishAlways at once if there is nothing to update, and otherwise leaves the call to the
// helper or to the waiting routine. Losing the callback would leave the login hanging.
void TarnwickAssetsLoaderGenerator::DownloadAndContinue(std::function<void()> onFinishAlways) {
    // A routine left from an earlier login must not call its own callback as well.
    StopRoutine(_waitCoroutine);
    auto* const graphics = GraphicFilesHelper();
    if (graphics && !graphics->IsUpdateInProgress()) {
        // The callback isn't moved into the call, because it is still needed here if no update is
        // required.
        if (!graphics->UpdateIfRequired(onFinishAlways)) onFinishAlways();
    } else {
        _waitCoroutine = StartRoutine(WaitForAssetsToDownload(std::move(onFinishAlways)));
    }
}

// Only waits for an update that is already running or for the helper to appear. It doesn't start
// an update itself.
engine::Routine TarnwickAssetsLoaderGenerator::WaitForAssetsToDownload(std::function<void()> onFinishAlways) {
    const auto isReady = [this] {
        // Looked up again for each check, because the helper may not exist yet when the routine
        // starts.
        auto* const graphics = GraphicFilesHelper();
        return graphics && !graphics->IsUpdateInProgress();
    };
    co_await engine::Until(isReady);
    onFinishAlways();
}

// Pauses for 20, 40, 80 seconds and so on, so the requests come 20, 60 and 140 seconds after the
// start. The loop has no end of its own: DownloadQualityGraphicsList stops it when a list for the
// current quality arrives.
engine::Routine TarnwickAssetsLoaderGenerator::TryAgain() {
    // The player sees an error each time the server refuses, so the pauses get longer.
    for (float seconds = 20;; seconds *= 2) {
        co_await engine::Seconds(seconds);
        if (auto* const graphics = GraphicFilesHelper()) graphics->UpdateIfRequired();
    }
}

// Returns null until there is a list for the current quality. While there is no list at all, each
// lookup writes both timestamps to the log, which helps to find out why pictures are missing. They
// are empty if there is no helper.
const TarnwickAssetsLoaderGenerator::FileList* TarnwickAssetsLoaderGenerator::Files() const {
    if (auto* const log = framework::Services::Log(); log && _files.empty()) {
        std::optional<std::int64_t> local, server;
        if (const auto* const graphics = GraphicFilesHelper()) {
            local = graphics->LocalUpdateTimestamp();
            server = graphics->RemoteUpdateTimestamp();
        }
        log->Info(framework::SafeFormat("empty assets list\nlocal ts: {0}\nserver ts: {1}", local, server));
    }
    const auto files = _files.find(GetQuality());
    return files == _files.end() ? nullptr : &files->second;
}

}  // namespace client
