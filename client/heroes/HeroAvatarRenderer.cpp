#include "client/heroes/HeroAvatarRenderer.h"

#include "client/core/GameServices.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/PredefinedSkin.h"
#include "client/visual/DrawnPictures.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/PictureFile.h"
#include "engine/stage/ReadTexture.h"
#include "framework/core/Bind.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/Logger.h"
#include "framework/core/ServiceLocator.h"

namespace client {
namespace {

/// How long to wait for the parts of a figure while other pictures are pending.
constexpr float LONGEST_LOADING_SECONDS = 10;

/// Used in file names, in the order of `AvatarEmotion`.
constexpr std::string_view EMOTION_NAMES[] = {"Normal", "Scared", "Crying",  "Happy", "Angry",  "Surprised",
                                              "Tired",  "Happy2", "Scared2", "Sad",   "Flexing"};

std::string KeyOf(const game::model::IPlayerSkin& skin, const game::model::IPlayerMount* mount,
                  AvatarEmotion emotion) {
    std::string key = skin.GenerateKey(nullptr);
    if (emotion != AvatarEmotion::Normal)
        key.append("_e").append(EMOTION_NAMES[static_cast<std::size_t>(emotion)]);
    if (mount) key.append("_m").append(std::to_string(mount->Id()));
    return key;
}

std::string FileOf(const std::string& key) {
    return HeroAvatarRenderer::FOLDER + key + ".png";
}

/// Returns the full path of the saved picture, or an empty string if there is none.
std::string FindFile(const std::string& key) {
    framework::ServiceLocator* const services = framework::Services::Core();
    if (!services || !services->FileStorage().FileExists(FileOf(key))) return "";
    return services->FileStorage().GetAbsolutePath(FileOf(key));
}

void LogProgress(const std::string& text) {
    if (framework::Logger* const log = framework::Services::Log()) log->Info("hero avatar: " + text);
}

}  // namespace

void HeroAvatarRenderer::Describe(engine::Descriptor<HeroAvatarRenderer>& d) {
    d.RequiredFields<&HeroAvatarRenderer::_avatarsCamera, &HeroAvatarRenderer::_pictureSize>();
    d.Fields<&HeroAvatarRenderer::_heroRenderer, &HeroAvatarRenderer::_drovikanRenderer,
             &HeroAvatarRenderer::_framing>();
}

void HeroAvatarRenderer::GetAvatar(std::int64_t playerId, engine::Image* image, bool showMount,
                                   AvatarEmotion emotion) {
    auto* const looks = GameServices::GetService<HeroLooks>();
    if (!image || !looks) return;
    Forget(image);
    _images.push_back({image, playerId, showMount, emotion});

    const auto isNeeded = [this, playerId] { return IsShown(playerId); };
    const HeroLooks::Skin skin = looks->GetSkin(playerId, framework::Bind(this, isNeeded));
    // The look is still a placeholder. `SkinChangedEventData` triggers another call when the real one is
    // known.
    if (!looks->IsLookKnown(playerId)) return;
    const HeroLooks::Mount mount =
        showMount ? looks->GetMount(playerId, GameServices::GetCurrentTimestamp()) : nullptr;
    std::string key = KeyOf(*skin, mount.get(), emotion);
    if (engine::SpritePtr known; _avatarCache.TryGet(key, known)) {
        image->SetSprite(std::move(known));
        return image->SetEnabled(true);
    }
    const auto request = std::ranges::find(_renderRequests, key, &HeroAvatarRenderRequest::key);
    if (request != _renderRequests.end()) return request->destinations.emplace_back(image), void();
    _renderRequests.push_back({std::move(key), skin, mount, emotion, {image}});
    if (!std::exchange(_isLoading, true)) StartRoutine(Produce());
}

void HeroAvatarRenderer::Forget(const engine::Image* image) {
    const auto isGone = [image](const engine::Ref<engine::Image>& known) { return !known || known == image; };
    std::erase_if(_images, [&](const CachedHeroImage& known) { return isGone(known.image); });
    for (HeroAvatarRenderRequest& request : _renderRequests) std::erase_if(request.destinations, isGone);
}

bool HeroAvatarRenderer::IsDrawing() const {
    return std::ranges::any_of(_renderRequests, [](const HeroAvatarRenderRequest& request) {
        return !request.isLate && std::ranges::any_of(request.destinations, [](const auto& image) {
            return image && image->Owner().IsActive();
        });
    });
}

void HeroAvatarRenderer::OnEvent(const game::model::SkinChangedEventData& event) {
    Renew(event.playerId);
}

void HeroAvatarRenderer::OnEvent(const framework::AssetsAvailableEventData&) {
    // Pictures drawn while assets were missing may lack parts.
    _avatarCache = {};
    Renew({});
}

void HeroAvatarRenderer::Awake() {
    _avatarsCamera->SetTarget(
        GetEngine().Get<engine::Display>().CreateTarget(_pictureSize, _pictureSize, "hero avatar"));
    GameServices::AddService<HeroAvatarRenderer>(this);
    Listen(this);
    _cleaning = RemoveOldPictures(FOLDER);
}

bool HeroAvatarRenderer::IsShown(std::int64_t playerId) const {
    return std::ranges::any_of(_images, [playerId](const CachedHeroImage& known) {
        return known.id == playerId && known.image && known.image->Owner().IsActive();
    });
}

void HeroAvatarRenderer::Renew(std::optional<std::int64_t> playerId) {
    // `GetAvatar` changes `_images`, so loop over a copy.
    std::vector<CachedHeroImage> images;
    std::ranges::copy_if(_images, std::back_inserter(images), [&playerId](const CachedHeroImage& known) {
        return known.id == playerId.value_or(known.id);
    });
    for (const CachedHeroImage& known : images)
        GetAvatar(known.id, known.image.Get(), known.showMount, known.emotion);
}

engine::Routine HeroAvatarRenderer::Produce() {
    if (_cleaning->KeepWaiting()) co_await *_cleaning;
    while (!_renderRequests.empty()) {
        PutVisibleFirst();
        const HeroAvatarRenderRequest& request = _renderRequests.front();
        engine::SpritePtr picture;
        if (const std::string file = FindFile(request.key); !file.empty()) {
            LogProgress("loading from file: " + file);
            const engine::PictureLoading loading = engine::OpenPicture(file);
            co_await loading;
            picture = loading.Get();
        }
        // Draw the picture if there is no readable file; saving it replaces a damaged one. Skip it if no
        // image needs it any more, for example because its image shows another hero by now.
        if (!picture && !request.destinations.empty()) co_await Draw(request, picture);
        Deliver(picture);
    }
    _isLoading = false;
}

void HeroAvatarRenderer::PutVisibleFirst() {
    const engine::View view = engine::View::Main();
    const engine::Rect screen = engine::Rect::FromMinMax(
        view.ToScene({}), view.ToScene(GetEngine().Get<engine::Display>().ScreenSize()));
    const auto isVisible = [&screen](const engine::Ref<engine::Image>& image) {
        return image && image->Owner().IsActive() && screen.Overlaps(image->Owner().WorldBounds());
    };
    const auto first =
        std::ranges::find_if(_renderRequests, [&isVisible](const HeroAvatarRenderRequest& request) {
            return !request.isLate && std::ranges::any_of(request.destinations, isVisible);
        });
    if (first != _renderRequests.end()) std::rotate(_renderRequests.begin(), first, first + 1);
}

engine::Routine HeroAvatarRenderer::Draw(const HeroAvatarRenderRequest& request, engine::SpritePtr& picture) {
    // During a restart the game doesn't know the items yet, so all heroes would look the same.
    const auto isGameKnown = [] { return MyId() != 0; };
    if (!isGameKnown()) co_await engine::Until(isGameKnown);
    LogProgress("generating: " + request.key);
    Dress(request);
    const engine::Clock& clock = GetEngine().GetClock();
    const double latest = clock.RealTime() + LONGEST_LOADING_SECONDS;
    const auto isReady = [&] {
        const bool isWantedAlone = _renderRequests.size() == 1 && !request.destinations.empty();
        return !IsDressing() || (clock.RealTime() > latest && !isWantedAlone);
    };
    co_await engine::Until(isReady);
    if (IsDressing() || !isGameKnown()) co_return;
    const bool isComplete = IsComplete();
    if (_heroRenderer) _heroRenderer->Animator()->SetEnabled(true);
    // Give the mount a frame to move its rider, and the face two frames to change.
    co_await engine::NextFrame();
    if (_heroRenderer) _heroRenderer->SetupEmotion(request.emotion);
    co_await engine::Frames(2);
    // Load the textures first: loading them while drawing would delay the frame.
    co_await GetEngine().Get<engine::PictureStore>().Prepare(engine::PicturesBelow(Owner()));
    _avatarsCamera->Render();
    if (_heroRenderer) _heroRenderer->EnableRendering(false);
    // Read the pixels a frame later. The graphics device has usually finished drawing by then, so reading
    // doesn't block.
    co_await engine::NextFrame();
    const auto pixels = std::make_shared<const engine::Pixels>(
        engine::ReadTexture(GetEngine().Get<engine::Display>(), _avatarsCamera->Target()));
    if (isComplete) SavePicture(FileOf(request.key), pixels);
    picture = SpriteOfPixels(request.key, pixels);
}

void HeroAvatarRenderer::Dress(const HeroAvatarRenderRequest& request) {
    if (_framing) _framing->SetState(request.mount != nullptr);
    if (_heroRenderer) {
        // Pass no player id, so that the figure keeps this look even if the player changes it meanwhile. The
        // new look gets its own picture.
        _heroRenderer->Setup(request.skin, request.mount, 0);
        // These affect the figure of the current gender, which `Setup` has just chosen.
        _heroRenderer->EnableRendering(true);
        _heroRenderer->Animator()->SetEnabled(false);
    } else if (_drovikanRenderer) {
        _drovikanRenderer->Setup(*request.skin, DrovikanRendererInstance::RenderContext::GeneralView);
    }
}

bool HeroAvatarRenderer::IsDressing() const {
    if (_heroRenderer) return _heroRenderer->IsLoading();
    return _drovikanRenderer && _drovikanRenderer->IsLoading();
}

bool HeroAvatarRenderer::IsComplete() const {
    if (_heroRenderer) return _heroRenderer->ElementsLoadedSuccessfully();
    return _drovikanRenderer && _drovikanRenderer->AllElementsLoadedSuccessfully();
}

void HeroAvatarRenderer::Deliver(const engine::SpritePtr& picture) {
    HeroAvatarRenderRequest request = std::move(_renderRequests.front());
    _renderRequests.pop_front();
    if (!picture) {
        std::erase_if(request.destinations, [](const auto& image) { return !image; });
        request.isLate = true;
        if (!request.destinations.empty()) _renderRequests.push_back(std::move(request));
        return;
    }
    _avatarCache.Add(request.key, picture);
    for (const auto& image : request.destinations) {
        if (!image) continue;
        image->SetSprite(picture);
        image->SetEnabled(true);
    }
}

}  // namespace client
