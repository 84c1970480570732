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

/// The pictures that players have chosen for themselves. Each is downloaded once and then kept on the device
/// until the player has a new one. They come one after the other, and one that can't be had holds up none.
class UserAvatars final : public engine::Component, public framework::ICustomService {
public:
    /// Who appears in a tutorial has a picture that nobody has sent.
    struct TutorialAvatar {
        static void Describe(engine::Descriptor<TutorialAvatar>& d) {
            d.RequiredFields<&TutorialAvatar::userId, &TutorialAvatar::sprite>();
        }

        std::int64_t userId = 0;
        engine::SpritePtr sprite;
    };

    static constexpr std::string_view DIR = "user_avatars/";

    static void Describe(engine::Descriptor<UserAvatars>& d);

    /// Gives the widget the player's picture, now or when it has arrived. Only the last call for a widget
    /// counts. Without a picture it keeps the one that it has.
    void GetAvatar(std::int64_t userId, UserAvatar* image);
    /// When the player last changed the picture; 0 where there is none.
    static std::int64_t GetAvatarTimestamp(std::int64_t userId);
    /// Makes it the player's own picture. All who show the player hear of it from the server.
    void UploadMyAvatar(const engine::Pixels* picture, std::function<void(bool success)> onFinish);

    /// In the app's data folder.
    static std::string GenerateFilePath(const std::string& key);

private:
    void Awake() override;

    engine::SpritePtr FindSprite(std::int64_t userId) const;
    /// Begins with the first request in the queue unless one is under way.
    void GenerateNextAvatar();
    /// A file of an earlier run that is damaged is downloaded again.
    void LoadFromFile(bool isNew);
    engine::Routine OpenFile(std::string path, bool isNew);
    /// False when there is no address to ask.
    bool DownloadAvatar();
    void OnDownloaded(const std::string& url, const platform::HttpResult& result);
    void Save(std::string picture);
    void OnImageLoaded(const engine::SpritePtr& sprite);
    /// Ends the first request, with or without a picture.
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
