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

/// Draws pictures of guild banners, one for each look, and saves them as files. When a guild's banner changes
/// in the state tree, the images that show this guild get a new picture.
class GuildBannerRenderer final : public engine::Component, public framework::ICustomService {
public:
    using Look = game::model::IGuildBannerLook;

    /// The folder for the saved pictures.
    static constexpr const char* FOLDER = "guildBanners/";

    static void Describe(engine::Descriptor<GuildBannerRenderer>& d);

    /// Returns true if the image has its picture at once, otherwise it gets the picture later. An image only
    /// waits for the picture that was last requested for it.
    bool GetBanner(const Look* look, engine::Image* image);
    bool GetBanner(std::int64_t guildId, engine::Image* image);
    /// Shows `look` until `GuildBannerLooks` reports another one for the guild.
    bool GetBanner(const Look* look, std::int64_t guildId, engine::Image* image);
    /// A copy of the guild's look, which can be changed.
    PredefinedGuildBannerLook GetBanner(std::int64_t guildId) {
        return _guildBannerLooks->GetBanner(guildId);
    }
    bool IsDrawing() const { return !_renderRequests.empty(); }
    /// The banner to show while there is no picture.
    const engine::SpritePtr& GetDefaultBanner() const { return _defaultBanner; }
    /// Call this before showing something else in the image, so that it doesn't get any more pictures.
    void Forget(const engine::Image& image);

private:
    struct GuildBannerRenderRequest {
        std::string key;
        PredefinedGuildBannerLook banner;
        /// The images that are waiting for the picture.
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
    /// Only one of these is set, depending on the game's variant.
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
    /// The picture for the first request, as soon as it exists.
    engine::SpritePtr _picture;
    bool _isLoading = false;
    /// Ends when old pictures have been removed. No file is read before that.
    std::optional<engine::Until> _cleaning;
};

}  // namespace client
