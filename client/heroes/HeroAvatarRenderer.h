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

/// Makes still pictures of heroes for lists, slots and popups. Each look is drawn once, by a figure that
/// nobody else sees, and kept on the device.
class HeroAvatarRenderer final
    : public engine::Component,
      public framework::ICustomService,
      public framework::Listens<game::model::SkinChangedEventData, framework::AssetsAvailableEventData> {
public:
    /// Where the app keeps the pictures. Devices draw them again when it gets another name.
    static constexpr const char* FOLDER = "avatars_v5/";

    static void Describe(engine::Descriptor<HeroAvatarRenderer>& d);

    /// Gives the image the player's picture and enables it, now or when there is one, and does so again
    /// whenever the player's look has changed. The image forgets whom it was to show before.
    void GetAvatar(std::int64_t playerId, engine::Image* image, bool showMount, AvatarEmotion emotion);
    /// The image gets no more pictures.
    void Forget(const engine::Image* image);
    /// Whether an active image still waits for its picture. Pictures whose parts took too long don't count.
    bool IsDrawing() const;

    void OnEvent(const game::model::SkinChangedEventData& event) override;
    void OnEvent(const framework::AssetsAvailableEventData&) override;

private:
    /// An image and whom it shows.
    struct CachedHeroImage {
        engine::Ref<engine::Image> image;
        std::int64_t id = 0;
        bool showMount = true;
        AvatarEmotion emotion = AvatarEmotion::Normal;
    };
    /// One picture to produce, and who waits for it.
    struct HeroAvatarRenderRequest {
        std::string key;
        HeroLooks::Skin skin;
        HeroLooks::Mount mount;
        AvatarEmotion emotion = AvatarEmotion::Normal;
        std::vector<engine::Ref<engine::Image>> destinations;
        /// Its parts took too long once, so it lets the others go first.
        bool isLate = false;
    };

    void Awake() override;

    bool IsShown(std::int64_t playerId) const;
    void Renew(std::optional<std::int64_t> playerId);
    /// One picture after the other, until nobody waits any more.
    engine::Routine Produce();
    /// Lists ask for all their rows at once, and most of them are still to be scrolled to.
    void PutVisibleFirst();
    /// Leaves the picture empty where its parts don't come.
    engine::Routine Draw(const HeroAvatarRenderRequest& request, engine::SpritePtr& picture);
    void Dress(const HeroAvatarRenderRequest& request);
    bool IsDressing() const;
    bool IsComplete() const;
    void Deliver(const engine::SpritePtr& picture);

    engine::Ref<HeroRenderer> _heroRenderer;
    /// Used where there is no hero.
    engine::Ref<DrovikanRenderer> _drovikanRenderer;
    engine::Ref<engine::Camera> _avatarsCamera;
    /// What the camera sees: 1 for heroes on mounts.
    engine::Ref<framework::MultiSwitch> _framing;
    /// Pixels on each side.
    int _pictureSize = 0;

    /// The first one is being produced.
    std::deque<HeroAvatarRenderRequest> _renderRequests;
    bool _isLoading = false;
    /// No file is read before its end.
    std::optional<engine::Until> _cleaning;
    SpriteCache _avatarCache;
    std::vector<CachedHeroImage> _images;
};

}  // namespace client
