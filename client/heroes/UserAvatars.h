#pragma once

#include <deque>
#include <functional>

#include "client/heroes/UserAvatarRequest.h"
#include "client/visual/SpriteCache.h"
#include "engine/core/Routine.h"
#include "framework/core/ICustomService.h"
#include "platform/http/IHttp.h"

namespace engine {
struct Pixels;
}

namespace game::model {
struct RestClientConfig;
}

namespace client {

/// Provides the pictures that players have chosen for themselves. Each is downloaded once and kept on the
/// device until the player chooses a new one. Pictures are loaded one after another, even if some of them
/// fail.
class UserAvatars final : public engine::Component, public framework::ICustomService {
public:
    /// The built-in picture of a character in a tutorial. The server has none for these.
    struct TutorialAvatar {
        static void Describe(engine::Descriptor<TutorialAvatar>& d) {
            d.RequiredFields<&TutorialAvatar::userId, &TutorialAvatar::sprite>();
        }

        std::int64_t userId = 0;
        engine::SpritePtr sprite;
    };

    static constexpr std::string_view DIR = "user_avatars/";

    static void Describe(engine::Descriptor<UserAvatars>& d);

    /// Gives the widget the player's picture, now or when it has been loaded. Only the last call for a widget
    /// counts. If the picture can't be loaded, the widget keeps its current one.
    void GetAvatar(std::int64_t userId, UserAvatar* image);
    /// Returns when the player last changed the picture, or 0 if there is none or it isn't known.
    static std::int64_t GetAvatarTimestamp(std::int64_t userId);
    /// Uploads the player's own picture. The widgets that show the player change when the server announces
    /// the new picture.
    void UploadMyAvatar(const engine::Pixels* picture, std::function<void(bool success)> onFinish);

    /// Returns a path relative to the app's data folder.
    static std::string GenerateFilePath(const std::string& key);

private:
    void Awake() override;

    engine::SpritePtr FindSprite(std::int64_t userId) const;
    /// Starts the first request in the queue, unless one is already in progress.
    void GenerateNextAvatar();
    /// `isNew` says whether the file has just been downloaded. An older file that turns out to be damaged is
    /// downloaded again.
    void LoadFromFile(bool isNew);
    engine::Routine OpenFile(std::string path, bool isNew);
    /// Returns false if the server hasn't sent an address for pictures.
    bool DownloadAvatar();
    void OnDownloaded(const std::string& url, const platform::HttpResult& result);
    void Save(std::string picture);
    void OnImageLoaded(const engine::SpritePtr& sprite);
    /// Removes the first request from the queue and passes on its picture, which may be null.
    void Finish(const engine::SpritePtr& sprite);

    void ReportFailure(std::string_view what, const std::string& url, const platform::HttpResult& result,
                       const game::model::RestClientConfig* config) const;

    engine::SpritePtr _avatarBot;
    engine::SpritePtr _avatarOther;
    std::vector<TutorialAvatar> _tutorialAvatars;

    SpriteCache _cache;
    std::deque<UserAvatarRequest> _renderRequests;
    bool _isLoading = false;
};

}  // namespace client
