#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "client/banners/DrovikBanner.h"
#include "client/banners/GuildBannerAnimated.h"
#include "client/banners/GuildBannerLooks.h"
#include "client/visual/SpriteCache.h"
#include "engine/core/Routine.h"
#include "engine/stage/Camera.h"

namespace client {

/// Makes pictures of banners, one for each look, and keeps them as files. Images that show a guild get
/// another picture when the guild changes its banner.
class GuildBannerRenderer final : public engine::Component, public framework::ICustomService {
public:
    using Look = game::model::IGuildBannerLook;

    /// Where the app keeps the pictures. Devices draw them again when it gets another name.
    static constexpr const char* FOLDER = "guildBanners/";

    static void Describe(engine::Descriptor<GuildBannerRenderer>& d);

    /// True when the image has its picture within the call, else it comes later. An image waits for one
    /// picture only: the one it was brought here for last.
    bool GetBanner(const Look* look, engine::Image* image);
    bool GetBanner(std::int64_t guildId, engine::Image* image);
    /// Shows this look until the guild changes its own.
    bool GetBanner(const Look* look, std::int64_t guildId, engine::Image* image);
    /// A copy to change freely.
    PredefinedGuildBannerLook GetBanner(std::int64_t guildId) {
        return _guildBannerLooks->GetBanner(guildId);
    }
    bool IsDrawing() const { return !_renderRequests.empty(); }
    /// What is shown while there is no picture yet.
    const engine::SpritePtr& GetDefaultBanner() const { return _defaultBanner; }
    /// The image shows something else from now on.
    void Forget(const engine::Image& image);

private:
    struct GuildBannerRenderRequest {
        std::string key;
        PredefinedGuildBannerLook banner;
        /// Those who wait, in their order.
        std::vector<engine::Ref<engine::Image>> destinations;
    };
    struct GuildImage {
        engine::Ref<engine::Image> image;
        std::int64_t guildId;
    };

    void Awake() override;

    void StopWaiting(const engine::Image& image);
    void ForgetGuild(const engine::Image& image);
    void ChangeGuildBannerLook(std::int64_t guildId);

    void GenerateNextBanner();
    engine::Routine Generate(std::string key, PredefinedGuildBannerLook look);
    engine::Routine LoadFromFile(std::string key);
    engine::Routine PrepareAvatar(std::string key, PredefinedGuildBannerLook look);
    engine::Routine Photograph(engine::Node& figure);
    void Keep(const std::string& key, engine::Pixels pixels);
    void OnImageLoaded();

    engine::Ref<GuildBannerLooks> _guildBannerLooks;
    /// One for each variant of the game.
    engine::Ref<GuildBannerAnimated> _guildBanner;
    engine::Ref<DrovikBanner> _drovikBanner;
    engine::Ref<engine::Camera> _avatarsCamera;
    engine::SpritePtr _defaultBanner;
    /// In pixels.
    engine::Vec2 _pictureSize{264, 288};

    engine::TexturePtr _renderTexture;
    SpriteCache _bannerCache;
    /// The first one is being loaded or drawn.
    std::deque<GuildBannerRenderRequest> _renderRequests;
    std::vector<GuildImage> _guildImages;
    /// Of the first request, as soon as it is there.
    engine::SpritePtr _picture;
    bool _isLoading = false;
    /// No file is read before its end.
    std::optional<engine::Until> _cleaning;
};

}  // namespace client
