#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "client/heroes/AvatarEmotion.h"
#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroLooks.h"
#include "client/heroes/HeroRenderer.h"
#include "client/visual/SpriteCache.h"
#include "engine/canvas/Image.h"
#include "engine/stage/Camera.h"

namespace client {

/// Draws still pictures of heroes for lists, slots and popups. It uses a figure that isn't on screen, and
/// saves the pictures on the device for reuse, unless parts are missing.
class HeroAvatarRenderer final
    : public engine::Component,
      public framework::ICustomService,
      public framework::Listens<game::model::SkinChangedEventData, framework::AssetsAvailableEventData> {
public:
    /// The folder for the saved pictures.
    static constexpr const char* FOLDER = "avatars_v5/";

    static void Describe(engine::Descriptor<HeroAvatarRenderer>& d);

    /// Sets the image to the player's picture and enables it, now or when the picture is ready. Updates the
    /// image whenever the player's look changes. A new call for the same image replaces the previous one.
    void GetAvatar(std::int64_t playerId, engine::Image* image, bool showMount, AvatarEmotion emotion);
    /// Stops updating the image.
    void Forget(const engine::Image* image);
    /// Whether an active image is waiting for its picture. Images of heroes whose look isn't known yet don't
    /// count, nor do pictures whose parts took too long to load.
    bool IsDrawing() const;

    void OnEvent(const game::model::SkinChangedEventData& event) override;
    void OnEvent(const framework::AssetsAvailableEventData&) override;

private:
    /// An image and the hero that it shows.
    struct CachedHeroImage {
        engine::Ref<engine::Image> image;
        std::int64_t id = 0;
        bool showMount = true;
        AvatarEmotion emotion = AvatarEmotion::Normal;
    };
    /// A picture to produce, and the images that are waiting for it.
    struct HeroAvatarRenderRequest {
        std::string key;
        HeroLooks::Skin skin;
        HeroLooks::Mount mount;
        AvatarEmotion emotion = AvatarEmotion::Normal;
        std::vector<engine::Ref<engine::Image>> destinations;
        /// Whether an attempt to draw the picture has been given up. Other pictures that are needed on screen
        /// then go first.
        bool isLate = false;
    };

    void Awake() override;

    bool IsShown(std::int64_t playerId) const;
    void Renew(std::optional<std::int64_t> playerId);
    /// Produces the requested pictures one after another, until there are no more requests.
    engine::Routine Produce();
    /// Moves a picture that is needed on screen to the front. Lists request pictures for all their rows at
    /// once, and most rows aren't visible yet.
    void PutVisibleFirst();
    /// Leaves `picture` null if the parts don't load in time or the game restarts meanwhile.
    engine::Routine Draw(const HeroAvatarRenderRequest& request, engine::SpritePtr& picture);
    void Dress(const HeroAvatarRenderRequest& request);
    bool IsDressing() const;
    bool IsComplete() const;
    void Deliver(const engine::SpritePtr& picture);

    engine::Ref<HeroRenderer> _heroRenderer;
    /// Used if `_heroRenderer` is null.
    engine::Ref<DrovikanRenderer> _drovikanRenderer;
    engine::Ref<engine::Camera> _avatarsCamera;
    /// Chooses what the camera shows: 1 for heroes on mounts, otherwise 0.
    engine::Ref<framework::MultiSwitch> _framing;
    /// Width and height in pixels.
    int _pictureSize = 0;

    /// The first request is the one in progress.
    std::deque<HeroAvatarRenderRequest> _renderRequests;
    bool _isLoading = false;
    /// The removal of old files. No picture is read from its file before this has finished.
    std::optional<engine::Until> _cleaning;
    SpriteCache _avatarCache;
    std::vector<CachedHeroImage> _images;
};

}  // namespace client
