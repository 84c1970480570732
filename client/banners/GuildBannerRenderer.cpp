/*
 * Gets banner pictures from the memory cache, then from a saved file, and otherwise by drawing the
 * banner with the camera. Requests wait in a queue and are handled one at a time, since they share
 * the figures, the render texture and `_picture`. The steps of the routine leave their result in
 * `_picture`, and `OnImageLoaded` hands it to the waiting images, removes the request and starts
 * the next one. A separate list of images and their guilds makes it possible to request new
 * pictures when a look changes.
 */
#include "client/banners/GuildBannerRenderer.h"

#include "client/core/GameServices.h"
#include "client/visual/DrawnPictures.h"
#include "engine/core/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/PictureFile.h"
#include "engine/stage/ReadTexture.h"
#include "framework/core/Bind.h"
#include "framework/core/IFileStorage.h"
#include "framework/core/ServiceLocator.h"

namespace client {
namespace {

std::string GenerateFilePath(const std::string& key) {
    return GuildBannerRenderer::FOLDER + key + ".png";
}

void LogBanner(const std::string& text) {
    if (framework::Logger* const log = framework::Services::Log()) log->Info("guild banner: " + text);
}

}  // namespace

void GuildBannerRenderer::Describe(engine::Descriptor<GuildBannerRenderer>& d) {
    using Renderer = GuildBannerRenderer;
    d.RequiredFields<&Renderer::_guildBannerLooks, &Renderer::_avatarsCamera, &Renderer::_defaultBanner>();
    d.Fields<&Renderer::_guildBanner, &Renderer::_drovikBanner, &Renderer::_pictureSize>();
}

bool GuildBannerRenderer::GetBanner(const Look* look, engine::Image* image) {
    if (!image) return false;
    // Withdraws the image's earlier request first, even if `look` is null, so that an older
    // picture that finishes later can't replace the newer choice.
    StopWaiting(*image);
    if (!look) return false;
    const std::string key = game::model::GuildBannerLookExtension::GenerateKey(look);
    if (engine::SpritePtr picture; _bannerCache.TryGet(key, picture)) {
        image->SetSprite(std::move(picture));
        image->SetEnabled(true);
        return true;
    }
    // Looks with the same key share one request. A new one is inserted at the end, so the front
    // request, which may be in progress, keeps its place.
    auto request = std::ranges::find(_renderRequests, key, &GuildBannerRenderRequest::key);
    if (request == _renderRequests.end())
        request = _renderRequests.insert(
            request, {.key = key, .banner = PredefinedGuildBannerLook(look), .destinations = {}});
    request->destinations.emplace_back(image);
    GenerateNextBanner();
    return false;
}

bool GuildBannerRenderer::GetBanner(std::int64_t guildId, engine::Image* image) {
    const PredefinedGuildBannerLook look = GetBanner(guildId);
    return GetBanner(&look, guildId, image);
}

bool GuildBannerRenderer::GetBanner(const Look* look, std::int64_t guildId, engine::Image* image) {
    if (!image) return false;
    // An image belongs to one guild at a time. With its old entry still in the list, a change of
    // the former guild would replace the picture.
    ForgetGuild(*image);
    _guildImages.push_back({engine::Ref<engine::Image>(image), guildId});
    return GetBanner(look, image);
}

void GuildBannerRenderer::Forget(const engine::Image& image) {
    StopWaiting(image);
    ForgetGuild(image);
}

void GuildBannerRenderer::Awake() {
    GameServices::AddService<GuildBannerRenderer>(this);
    _guildBannerLooks->SetOnGuildBannerChanged(
        framework::Bind<&GuildBannerRenderer::ChangeGuildBannerLook>(this));
    // `LoadFromFile` uses this without checking that it is set, so it has to be set before the
    // first request.
    _cleaning = RemoveOldPictures(FOLDER);
}

// The request stays in the queue even if no image is left, because `OnImageLoaded` relies on the
// front request being the one in progress. Its picture still goes into the cache.
void GuildBannerRenderer::StopWaiting(const engine::Image& image) {
    for (GuildBannerRenderRequest& request : _renderRequests)
        std::erase_if(request.destinations, [&](const auto& waiting) { return waiting.Get() == &image; });
}

// Entries with an empty reference are removed as well, so the list doesn't keep them.
void GuildBannerRenderer::ForgetGuild(const engine::Image& image) {
    std::erase_if(_guildImages,
                  [&](const GuildImage& shown) { return !shown.image || shown.image.Get() == &image; });
}

void GuildBannerRenderer::ChangeGuildBannerLook(std::int64_t guildId) {
    // Copied, because each call below changes the list.
    const std::vector<GuildImage> images = _guildImages;
    // `GetBanner` returns early if the image is null, so entries with an empty reference need no
    // check here.
    for (const GuildImage& shown : images)
        if (shown.guildId == guildId) GetBanner(guildId, shown.image.Get());
}

void GuildBannerRenderer::GenerateNextBanner() {
    if (_isLoading || _renderRequests.empty()) return;
    _isLoading = true;
    const GuildBannerRenderRequest& request = _renderRequests.front();
    StartRoutine(Generate(request.key, request.banner));
}

// Takes the key and the look as copies, because the routine can be suspended after the call that
// started it has returned.
engine::Routine GuildBannerRenderer::Generate(std::string key, PredefinedGuildBannerLook look) {
    // If one banner fails, the others must still get their pictures.
    try {
        co_await LoadFromFile(key);
        // `_picture` is still null if there was no file or it couldn't be read, and only then is
        // the banner drawn.
        if (!_picture) co_await PrepareAvatar(key, look);
    } catch (const std::exception& failure) {
        if (framework::Logger* const log = framework::Services::Log())
            log->Error("guild banner " + key + ": " + failure.what());
    }
    // Also runs after a caught failure. Otherwise `_isLoading` would stay set and no further
    // request would start.
    OnImageLoaded();
}

engine::Routine GuildBannerRenderer::LoadFromFile(std::string key) {
    if (_cleaning->KeepWaiting()) co_await *_cleaning;
    const auto* const services = framework::Services::Core();
    const std::string path = GenerateFilePath(key);
    if (!services || !services->FileStorage().FileExists(path)) co_return;
    LogBanner("loading from file: " + key);
    const engine::PictureLoading loading = engine::OpenPicture(services->FileStorage().GetAbsolutePath(path));
    co_await loading;
    // Null if the file is damaged. The banner is then drawn again.
    _picture = loading.Get();
}

engine::Routine GuildBannerRenderer::PrepareAvatar(std::string key, PredefinedGuildBannerLook look) {
    LogBanner("generating: " + key);
    if (_guildBanner) {
        _guildBanner->Owner().SetActive(true);
        _guildBanner->Setup(&look, false);
        co_await Photograph(_guildBanner->Owner());
    }
    if (_drovikBanner) {
        _drovikBanner->Owner().SetActive(true);
        _drovikBanner->Setup(&look);
        co_await Photograph(_drovikBanner->Owner());
    }
    // Without any figure there is no texture either. `_picture` then stays null and the images get
    // the default banner.
    if (_renderTexture) Keep(key, engine::ReadTexture(GetEngine().Get<engine::Display>(), _renderTexture));
}

engine::Routine GuildBannerRenderer::Photograph(engine::Node& figure) {
    const engine::Ref<engine::Node> shown(&figure);
    // Created for the first drawing and then used again for the later ones.
    if (!_renderTexture)
        _renderTexture = GetEngine().Get<engine::Display>().CreateTarget(
            static_cast<int>(_pictureSize.x), static_cast<int>(_pictureSize.y), "guild banners");
    co_await engine::Frames(2);
    // The pictures below the figure must be prepared before the camera renders, or they could be
    // missing from the result.
    co_await GetEngine().Get<engine::PictureStore>().Prepare(engine::PicturesBelow(*shown));
    _avatarsCamera->SetTarget(_renderTexture);
    _avatarsCamera->Render();
    shown->SetActive(false);
}

// Sets `_picture` before saving, so that the images still get the picture if saving throws. The
// sprite and the file share the same constant pixels.
void GuildBannerRenderer::Keep(const std::string& key, engine::Pixels pixels) {
    const auto drawn = std::make_shared<const engine::Pixels>(std::move(pixels));
    _picture = SpriteOfPixels(GenerateFilePath(key), drawn);
    SavePicture(GenerateFilePath(key), drawn);
}

void GuildBannerRenderer::OnImageLoaded() {
    const GuildBannerRenderRequest request = std::move(_renderRequests.front());
    _renderRequests.pop_front();
    // Must be emptied for the next request: `Generate` draws only if `_picture` is null, so a
    // leftover picture would end up under the wrong key.
    const engine::SpritePtr picture = std::exchange(_picture, nullptr);
    _isLoading = false;
    // A failed banner isn't cached, so a later request for the same key tries again.
    if (picture) _bannerCache.Add(request.key, picture);
    for (const engine::Ref<engine::Image>& image : request.destinations) {
        if (!image) continue;
        image->SetSprite(picture ? picture : _defaultBanner);
        // The image is switched off if there is neither a picture nor a default banner.
        image->SetEnabled(image->GetSprite() != nullptr);
    }
    GenerateNextBanner();
}

}  // namespace client
