/*
 * Toggles the running animation and turns the figure's current pose into a PNG, which is read back
 * from disk and shown. The picture passes through a render target, pixels, the file and a decoded
 * picture before it becomes a texture, so what appears on the page is what was saved.
 */
#include "tests/client/gallery/GalleryHero.h"

#include "engine/core/Engine.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/render/Display.h"
#include "engine/stage/ReadTexture.h"

namespace client {
namespace {

constexpr int PHOTO_SIZE = 320;

}  // namespace

void GalleryHero::Describe(engine::Descriptor<GalleryHero>& d) {
    d.Field("figure", &GalleryHero::_figure).Required();
    d.Field("camera", &GalleryHero::_camera).Required();
    d.Field("photo", &GalleryHero::_photo).Required();
    d.Methods<&GalleryHero::Run, &GalleryHero::TakePhoto>();
}

void GalleryHero::Run() {
    _runs = !_runs;
    _figure->SetBool("run", _runs);
}

void GalleryHero::TakePhoto() {
    const std::filesystem::path path = GetEngine().Config().dataFolder / "photo.png";
    std::string error;
    // A failure at any step is logged and ends the method before `SetTexture`, so the photo from
    // an earlier call stays in place.
    if (!engine::SavePng(Draw(), path, &error)) return engine::log::Error(error, this);
    const std::optional<std::string> file = engine::ReadFile(path, &error);
    if (!file) return engine::log::Error(error, this);
    const auto photo = engine::DecodePicture(std::as_bytes(std::span(*file)), &error);
    if (!photo) return engine::log::Error(error, this);
    _photo->SetTexture(GetEngine().Get<engine::Display>().CreateTexture(*photo, "photo"));
    _photo->Owner().SetActive(true);
}

engine::Pixels GalleryHero::Draw() {
    auto& display = GetEngine().Get<engine::Display>();
    _camera->SetTarget(display.CreateTarget(PHOTO_SIZE, PHOTO_SIZE, "photo"));

    // Take the figure out of the canvas for the picture, because the camera wouldn't draw it there.
    engine::Node& figure = _figure->Owner();
    engine::Node* const home = figure.Parent();
    const int index = figure.SiblingIndex();
    // Parent and index are read before this line, because a detached figure no longer has them.
    // Setting the parent alone wouldn't restore the place among the siblings.
    figure.SetParent(nullptr);
    _camera->Render();
    figure.SetParent(home);
    figure.SetSiblingIndex(index);

    return engine::ReadTexture(display, _camera->Target());
}

}  // namespace client
