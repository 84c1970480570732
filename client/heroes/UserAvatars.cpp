/*
 * Finds a player's picture in the nearest place that has it: the built-in sprites, the sprite
 * cache, a file on the device and finally the server. `GetAvatar` answers from the first two at
 * once and otherwise queues a request. The steps that load, download and save all work on the
 * front of `_renderRequests`, so that request must stay there, with `_isLoading` set, until
 * `Finish` removes it. Every path has to end in `Finish` and then look at the queue again, or the
 * requests behind it would wait forever.
 */
#include "client/heroes/UserAvatars.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/visual/DrawnPictures.h"
#include "engine/core/Engine.h"
#include "engine/render/PictureFile.h"
#include "framework/core/Bind.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/GameSettings.h"
#include "game/model/Root.h"

namespace client {

using framework::SafeFormat;
using game::model::GameSettings;
using game::model::RestClientConfig;
using game::model::Root;
using platform::HttpProblem;

namespace {

// 8 MiB, that is 8,388,608 bytes. It is the `maxSize` of uploads as well as downloads.
constexpr std::size_t MAX_AVATAR_BYTES = std::size_t{8} << 20;
/// In pixels. Larger pictures are scaled down, because nothing shows them larger.
constexpr int MAX_AVATAR_SIDE = 512;

std::string AsText(const std::vector<std::byte>& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

engine::Pixels Shrunk(engine::Pixels picture) {
    const int longest = std::max(picture.width, picture.height);
    if (longest <= MAX_AVATAR_SIDE) return picture;
    // Keeps the proportions: 2048 x 1024 becomes 512 x 256. The lower limit of 1 matters for very
    // narrow pictures, because 4096 x 4 would otherwise be rounded down to a height of 0.
    const auto side = [longest](int length) { return std::max(1, length * MAX_AVATAR_SIDE / longest); };
    return engine::Resized(picture, side(picture.width), side(picture.height));
}

/// The result of decoding and saving a downloaded picture.
struct ReceivedPicture {
    /// Null if the data isn't a valid picture.
    std::shared_ptr<const engine::Pixels> pixels;
    /// Why the picture couldn't be decoded or saved; empty on success.
    std::string problem;
};

/// Returns the prefix of the keys and file names of all pictures of a player.
std::string BeginningOf(std::int64_t userId) {
    // The underscore ends the id. Without it, the prefix of player 12 would also match the
    // pictures of player 123.
    return std::to_string(userId) + "_";
}

/// Decodes a picture and saves it in place of the player's earlier ones.
ReceivedPicture SavePicture(framework::IFileStorage& storage, const std::string& file, std::int64_t userId,
                            const std::string& bytes) {
    ReceivedPicture picture;
    try {
        // Decoding comes before the removal of the old files, so invalid data throws while they
        // are still there. `pixels` is set before anything is written, so if saving fails, the
        // caller gets both a problem and a picture it can show.
        picture.pixels =
            std::make_shared<const engine::Pixels>(Shrunk(engine::DecodeOrThrow(bytes, "avatar")));
        const std::string own = BeginningOf(userId);
        for (const std::string& old : storage.GetAllFilesInDirectory(UserAvatars::DIR, false))
            if (std::filesystem::path(old).filename().string().starts_with(own)) storage.RemoveFile(old);
        storage.SaveFile(file, AsText(engine::EncodePng(*picture.pixels)));
    } catch (const std::exception& failure) {
        picture.problem = failure.what();
    }
    return picture;
}

std::string WithUserId(std::string address, std::int64_t userId) {
    constexpr std::string_view PLACE = "{0}";
    const std::string id = std::to_string(userId);
    // The search goes on behind the inserted id, so several placeholders are all replaced and the
    // inserted text isn't searched again.
    for (std::size_t at = 0; (at = address.find(PLACE, at)) != std::string::npos; at += id.size())
        address.replace(at, PLACE.size(), id);
    return address;
}

/// Creates a request with the timeout and the retries from `config`.
platform::HttpRequest MakeRequest(std::string url, const RestClientConfig& config) {
    return {.url = std::move(url),
            .headers = {},
            .form = std::nullopt,
            .timeout = std::chrono::seconds(config.timeoutSeconds),
            .retries = config.retries,
            .retryDelay = std::chrono::seconds(config.retrySecondsDelay),
            .maxSize = MAX_AVATAR_BYTES};
}

}  // namespace

void UserAvatars::Describe(engine::Descriptor<UserAvatars>& d) {
    d.RequiredFields<&UserAvatars::_avatarBot, &UserAvatars::_avatarOther>();
    d.Fields<&UserAvatars::_tutorialAvatars>();
}

void UserAvatars::Awake() {
    GameServices::AddService<UserAvatars>(this);
}

void UserAvatars::GetAvatar(std::int64_t userId, UserAvatar* image) {
    if (!image) return;
    // Without this, a picture that was requested earlier could arrive later and replace the one
    // wanted now. A request that loses its last widget stays in the queue, and its picture is
    // still loaded and cached.
    for (UserAvatarRequest& request : _renderRequests) request.RemoveDestination(image);
    if (const engine::SpritePtr sprite = FindSprite(userId)) return image->SetImage(sprite);

    const std::int64_t timestamp = GetAvatarTimestamp(userId);
    // The timestamp is part of the key, so a changed picture never matches the old sprite or file.
    // Player 42 with timestamp 1700 gets the key "42_1700" and the file
    // "user_avatars/42_1700.png".
    std::string key = SafeFormat("{0}_{1}", userId, timestamp);
    engine::SpritePtr known;
    if (_cache.TryGet(key, known)) return image->SetImage(known);
    // Widgets that want the same picture share one request, even if it is already being loaded.
    const auto request = std::ranges::find(_renderRequests, key, &UserAvatarRequest::Key);
    if (request != _renderRequests.end()) return request->AddDestination(image);
    _renderRequests.emplace_back(image, std::move(key), userId, timestamp);
    GenerateNextAvatar();
}

std::int64_t UserAvatars::GetAvatarTimestamp(std::int64_t userId) {
    return FindPerson(userId).avatarTimestamp;
}

void UserAvatars::UploadMyAvatar(const engine::Pixels* picture, std::function<void(bool)> onFinish) {
    // Holds `onFinish` by reference, so it may only be used before `onFinish` is moved into
    // `finish` below.
    const auto fail = [this, &onFinish](std::string_view why) {
        framework::Services::Log()->Warning(why, this);
        if (onFinish) onFinish(false);
    };
    if (!picture) return fail("cannot upload null avatar texture");
    const auto* const localData = GameServices::LocalData();
    auto* const game = GameServices::Gameplay();
    if (!localData || !localData->HasToken() || !game) return fail("cannot upload avatar, empty token");

    const auto* const settings = GameServices::GetService<GameSettings>();
    const std::string url = game->serverActions.GetServerUrl().value_or("") + "api/uploadavatar/";
    platform::HttpRequest request =
        MakeRequest(url, settings ? settings->avatarsUpload : RestClientConfig{.retries = 1});
    if (settings) {
        const game::model::ClientLogin& login = settings->avatarsUploadLogin;
        request.login = {.user = login.user, .password = login.password};
    }
    request.form = {{.name = "file", .value = AsText(engine::EncodePng(*picture)), .fileName = "avatar.png"},
                    {.name = "token", .value = localData->token.Get().value_or(""), .fileName = {}}};
    framework::Services::Log()->Info("sending user avatar to: " + url);
    // The settings are looked up again when the answer arrives, because a pointer kept since the
    // sending could be out of date by then.
    const auto finish = [this, url, onFinish = std::move(onFinish)](const platform::HttpResult& result) {
        const auto* const current = GameServices::GetService<GameSettings>();
        if (!result.IsOk())
            ReportFailure("cannot upload avatar", url, result, current ? &current->avatarsUpload : nullptr);
        if (onFinish) onFinish(result.IsOk());
        // The response to this empty request contains the new picture's timestamp.
        if (auto* const gameplay = GameServices::Gameplay(); gameplay && result.IsOk())
            gameplay->serverActions.VoidMessage();
    };
    GetEngine().Get<platform::IHttp>().Send(std::move(request), framework::Bind(this, finish));
}

std::string UserAvatars::GenerateFilePath(const std::string& key) {
    return std::string(DIR) + key + ".png";
}

// Returns null if the picture has to be loaded. The tutorial's characters are checked first, so
// during a tutorial their sprites win even for ids that would otherwise count as bots (below 0) or
// as players without a picture (timestamp 0).
engine::SpritePtr UserAvatars::FindSprite(std::int64_t userId) const {
    if (GameServices::IsAnyTutorialActive()) {
        const auto known = std::ranges::find(_tutorialAvatars, userId, &TutorialAvatar::userId);
        if (known != _tutorialAvatars.end()) return known->sprite;
    }
    if (userId < 0) return _avatarBot;
    return GetAvatarTimestamp(userId) == 0 ? _avatarOther : nullptr;
}

void UserAvatars::GenerateNextAvatar() {
    // Once a file or a download has been started, `_isLoading` normally stays set and ends the
    // loop; `OnImageLoaded` continues later. A request with neither a file nor an address is
    // finished on the spot, and the loop takes the next one.
    while (!_isLoading && !_renderRequests.empty()) {
        _isLoading = true;
        const std::string file = GenerateFilePath(_renderRequests.front().Key());
        if (framework::Services::Core()->FileStorage().FileExists(file))
            LoadFromFile(false);
        else if (!DownloadAvatar())
            Finish(nullptr);
    }
}

void UserAvatars::LoadFromFile(bool isNew) {
    const std::string& key = _renderRequests.front().Key();
    framework::Services::Log()->Info("user avatar: loading from file: " + key);
    StartRoutine(OpenFile(GenerateFilePath(key), isNew));
}

// `path` is taken by value because the routine is suspended while the picture loads and needs its
// own copy afterwards.
engine::Routine UserAvatars::OpenFile(std::string path, bool isNew) {
    framework::IFileStorage& storage = framework::Services::Core()->FileStorage();
    const engine::PictureLoading loading = engine::OpenPicture(storage.GetAbsolutePath(path));
    co_await loading;
    if (const engine::SpritePtr sprite = loading.Get()) co_return OnImageLoaded(sprite);
    // The file is damaged.
    storage.RemoveFile(path);
    // `isNew` prevents an endless cycle. A damaged older file is downloaded once more and comes
    // back here with `isNew` set; if it is damaged again, the request ends without a picture. If a
    // download starts, the request stays at the front and `OnDownloaded` carries on with it.
    if (isNew || !DownloadAvatar()) OnImageLoaded(nullptr);
}

// Returning false leaves the request in the queue, so the caller must finish it.
bool UserAvatars::DownloadAvatar() {
    const UserAvatarRequest& request = _renderRequests.front();
    const std::string address = GameServices::Data(&Root::setup, &game::model::Setup::avatarUrl).value_or("");
    if (address.empty()) {
        framework::Services::Log()->Info("missing avatars url");
        return false;
    }
    // The timestamp changes the address with each new picture, so a cache on the way can't answer
    // with an earlier one. For example, "a/{0}" becomes "a/42?rand=1700" for player 42 and
    // timestamp 1700.
    const std::string url =
        WithUserId(address, request.UserId()) + "?rand=" + std::to_string(request.Timestamp());
    framework::Services::Log()->Info("downloading user avatar: " + url);
    const auto* const settings = GameServices::GetService<GameSettings>();
    const auto finish = [this, url](const platform::HttpResult& result) { OnDownloaded(url, result); };
    GetEngine().Get<platform::IHttp>().Send(
        MakeRequest(url, settings ? settings->avatarsDownload : RestClientConfig()),
        framework::Bind(this, finish));
    return true;
}

// A failure also ends the request. The null sprite leaves the widgets as they are and lets the
// queue move on.
void UserAvatars::OnDownloaded(const std::string& url, const platform::HttpResult& result) {
    if (result.IsOk()) return Save(result.body);
    const auto* const settings = GameServices::GetService<GameSettings>();
    ReportFailure("cannot download avatar", url, result, settings ? &settings->avatarsDownload : nullptr);
    OnImageLoaded(nullptr);
}

void UserAvatars::Save(std::string picture) {
    const UserAvatarRequest& request = _renderRequests.front();
    const std::string file = GenerateFilePath(request.Key());
    // Forget the sprites of the player's earlier pictures. They may have to be read from their files again,
    // but these are about to be removed.
    _cache.Forget(BeginningOf(request.UserId()));
    // Runs on the main thread, since it touches the queue, the cache and the widgets. A picture
    // that was saved is read back from its file, so new and older pictures take the same path.
    const auto finish = [this, file](const ReceivedPicture& received) {
        if (received.problem.empty()) return LoadFromFile(true);
        framework::Services::Log()->Warning("cannot save avatar: " + received.problem, this, {file});
        // Show the picture even if it couldn't be saved, for example because the device is full.
        OnImageLoaded(received.pixels ? SpriteOfPixels(file, received.pixels) : nullptr);
    };
    framework::ServiceLocator& services = *framework::Services::Core();
    // Decoding, scaling and writing happen on a background thread. The work gets its own copies of
    // the file name, the id and the data, because this method has returned long before it ends.
    services.BackgroundWorker().TryExecuteOnBackgroundThread(
        [&storage = services.FileStorage(), file, userId = request.UserId(), picture = std::move(picture),
         finish = framework::Bind(this, finish)](framework::IDispatcher& dispatcher, framework::IThreadRun&) {
            dispatcher.TryExecuteOnMainThreadAsync(
                [finish, received = SavePicture(storage, file, userId, picture)] { finish(received); });
        },
        "saving user avatar " + request.Key());
}

// Ends the steps that finish later. The order matters: `GenerateNextAvatar` does nothing until
// `Finish` has cleared `_isLoading`. It calls `Finish` itself rather than this method, so a row of
// failing requests doesn't nest calls.
void UserAvatars::OnImageLoaded(const engine::SpritePtr& sprite) {
    Finish(sprite);
    GenerateNextAvatar();
}

void UserAvatars::Finish(const engine::SpritePtr& sprite) {
    // Remove the request first: a widget that gets its picture may request another one.
    const UserAvatarRequest request = std::move(_renderRequests.front());
    _renderRequests.pop_front();
    _isLoading = false;
    // Cached before it is handed out, so a widget that asks again from `SetImage` finds it. A
    // failure isn't cached, and the next `GetAvatar` for the player tries again.
    if (sprite) _cache.Add(request.Key(), sprite);
    request.OnAvatarGenerated(sprite);
}

void UserAvatars::ReportFailure(std::string_view what, const std::string& url,
                                const platform::HttpResult& result, const RestClientConfig* config) const {
    // Network problems and the status codes listed in `neglectStatusCodes` are logged as
    // information, not as warnings. If the list contains 404, a missing picture causes no warning.
    // Without a `config`, every failure is a warning.
    const bool isExpected = config && (result.problem == HttpProblem::Network ||
                                       std::ranges::find(config->neglectStatusCodes, result.status) !=
                                           config->neglectStatusCodes.end());
    framework::ILogger& log = *framework::Services::Log();
    if (isExpected)
        log.Info(SafeFormat("{0}\nuri: {1}\nexception:\n{2}", what, url, result.error));
    else
        log.Warning(what, this, {"uri: " + url, result.error});
}

}  // namespace client
