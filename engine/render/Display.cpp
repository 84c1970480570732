/*
 * Draws into a window or, in headless mode, into a picture in memory, and passes on system events.
 * `_screen` decides between the two: while it is null, drawing goes straight to the device;
 * otherwise each call adds a command to the surface of the current canvas, and `Read` or `Finish`
 * has that surface finished. Commands share ownership of the surfaces they draw from, which
 * `Clear` relies on. System events are translated when `TakeEvents` is called and share one queue
 * with those added through `Queue`.
 */
#include "engine/render/Display.h"

#include <SDL.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"
#include "engine/render/Device.h"
#include "engine/render/EventTranslator.h"
#include "engine/render/Surface.h"

namespace engine {
namespace {

// Converts from a lower-left origin to the upper-left origin of the window system. On a screen
// 1080 high, a rectangle at y 100 with height 50 ends at 150, so it starts at 1080 - 150 = 930
// from the top. Fractions are cut off.
SDL_Rect FlippedRect(const Rect& rect, float screenHeight) {
    return {static_cast<int>(rect.position.x), static_cast<int>(screenHeight - rect.Max().y),
            static_cast<int>(rect.size.x), static_cast<int>(rect.size.y)};
}

/// Returns freed memory to the system. Software drivers keep textures in the heap, and those of former window
/// sizes leave large gaps there.
void TrimHeap() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}  // namespace

// The concrete type behind the textures made here. `SurfaceOf` casts to it without a check, so
// textures of another renderer must not be passed to this display.
class Display::DeviceTexture : public Texture {
public:
    // The name and the device are needed twice, so they are copied first and moved last. This
    // relies on `surface` being declared before `_device`.
    DeviceTexture(std::shared_ptr<Device> device, int width, int height, bool isTarget, std::string name)
        : Texture(name, width, height),
          surface(std::make_shared<Surface>(device, width, height, isTarget, std::move(name))),
          _device(std::move(device)) {}

    void Update(int x, int y, Pixels pixels) override {
        // A texture can outlive the display, and a closed device accepts nothing but `Drop`, so
        // late updates are ignored.
        if (_device->IsOpen()) surface->Update(x, y, std::move(pixels));
    }

    /// Replaced by a new surface if the texture is cleared while pending commands still need its content.
    std::shared_ptr<Surface> surface;

private:
    std::shared_ptr<Device> _device;
};

Display::Display(const DisplayConfig& config)
    : _device(std::make_shared<Device>(config)), _translator(std::make_unique<EventTranslator>()) {
    if (config.headless) MakeScreen(config.width, config.height);
}

Display::~Display() {
    // The display gives up its own textures while the device is still open. Textures held
    // elsewhere keep the device object alive through their shared pointer.
    _target.reset();
    _screen.reset();
    _device->Close();
}

Vec2 Display::Size() const {
    if (!_target) return ScreenSize();
    return {static_cast<float>(_target->Width()), static_cast<float>(_target->Height())};
}

std::string Display::DeviceName() const {
    return _device->Name();
}

TexturePtr Display::CreateTexture(const Pixels& pixels, std::string name) {
    // Frees textures dropped earlier before more memory is taken for the new one.
    _device->FreeDropped();
    auto texture =
        std::make_shared<DeviceTexture>(_device, pixels.width, pixels.height, false, std::move(name));
    texture->Update(0, 0, pixels);
    return texture;
}

TexturePtr Display::CreateTarget(int width, int height, std::string name) {
    _device->FreeDropped();
    auto texture = std::make_shared<DeviceTexture>(_device, width, height, true, std::move(name));
    if (!_screen) texture->surface->Finish();
    return texture;
}

void Display::SetTarget(const TexturePtr& target) {
    _target = target;
    // A clip doesn't carry over to another target, so callers have to set it again after this
    // call.
    _clip.reset();
    if (_screen) return;
    if (target) SurfaceOf(*target)->ExpectDrawing();
    _device->SetTarget(target ? SurfaceOf(*target)->Finish() : nullptr);
}

void Display::Clear(Color color) {
    if (!_screen) {
        _device->Clear(Color32(color));
        return;
    }
    // This must stay a reference: a copy of the pointer would raise the use count to 2 and force a
    // new surface each time, and the assignment below wouldn't reach the texture.
    std::shared_ptr<Surface>& surface = SurfaceOf(*Canvas());
    // If pending commands still need the old content, they keep this surface and the texture gets a new one.
    if (surface.use_count() > 1) surface = surface->CreateEmptyCopy();
    surface->Add({.kind = DrawCommand::Kind::Clear, .color = Color32(color)});
}

void Display::SetClip(const PixelRect* clip) {
    _clip = clip ? std::optional(*clip) : std::nullopt;
    if (!_screen) _device->SetClip(clip);
}

void Display::Draw(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices) {
    if (vertices.empty() || indices.empty()) return;
    // In headless mode, the previous call has moved the buffer away, and this makes it usable
    // again. With a window, its memory is reused from batch to batch.
    _vertices.resize(vertices.size());
    std::ranges::transform(vertices, _vertices.begin(), [this](const Vertex& v) {
        // The device would refuse the whole batch if a coordinate were outside the texture, even by a
        // rounding error.
        return Vertex{v.position,
                      _device->ToDevice(v.color),
                      {std::clamp(v.uv.x, 0.0f, 1.0f), std::clamp(v.uv.y, 0.0f, 1.0f)}};
    });
    if (!_screen) {
        Surface* const source = texture ? SurfaceOf(*texture).get() : nullptr;
        _device->Draw(source ? source->Finish() : nullptr, source && source->IsOpaque(), _vertices, indices);
        return;
    }
    // The command runs later, so it owns its vertices and indices and keeps the clip of this
    // moment. Holding the source surface tells `Clear` that its old content is still needed.
    SurfaceOf(*Canvas())->Add({.kind = DrawCommand::Kind::Triangles,
                               .source = texture ? SurfaceOf(*texture) : nullptr,
                               .clip = _clip,
                               .vertices = std::move(_vertices),
                               .indices = {indices.begin(), indices.end()}});
}

void Display::ApplyMask(const Texture& shape, bool keepOutside) {
    if (!_screen) {
        _device->ApplyMask(SurfaceOf(shape)->Finish(), keepOutside);
        return;
    }
    SurfaceOf(*Canvas())->Add(
        {.kind = keepOutside ? DrawCommand::Kind::KeepOutside : DrawCommand::Kind::KeepInside,
         .source = SurfaceOf(shape),
         .clip = _clip});
}

void Display::Present() {
    SetTarget(nullptr);
    // The list is emptied before any callback runs, so a callback may call `CaptureNext` again and
    // gets the following frame.
    const auto captures = std::exchange(_captures, {});
    // A window's content can't be read any more after it has been shown.
    const Pixels picture = captures.empty() ? Pixels() : Read();
    if (!_screen) {
        _device->Present();
        SetTarget(nullptr);
    }
    _device->FreeDropped();
    for (const auto& capture : captures) capture(picture);
}

void Display::Finish() {
    if (_screen) SurfaceOf(*Canvas())->Finish();
    _device->Flush();
}

void Display::CaptureNext(std::function<void(const Pixels&)> callback) {
    _captures.push_back(std::move(callback));
}

Pixels Display::Read() {
    const Vec2 size = Size();
    Pixels pixels(static_cast<int>(size.x), static_cast<int>(size.y));
    // With a window, `SetTarget` has already selected the target on the device. In headless mode,
    // the pending commands have to be carried out first and their result selected for reading.
    if (_screen) _device->SetTarget(SurfaceOf(*Canvas())->Finish());
    _device->Read(pixels);
    return pixels;
}

const TexturePtr& Display::Canvas() const {
    return _target ? _target : _screen;
}

// Returns the texture's own pointer rather than a copy, so that `Clear` can replace the surface
// even though callers hold a constant texture.
std::shared_ptr<Surface>& Display::SurfaceOf(const Texture& texture) {
    return const_cast<DeviceTexture&>(static_cast<const DeviceTexture&>(texture)).surface;
}

Vec2 Display::ScreenSize() const {
    if (_screen) return {static_cast<float>(_screen->Width()), static_cast<float>(_screen->Height())};
    int width = 0;
    int height = 0;
    SDL_GetWindowSizeInPixels(_device->Window(), &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void Display::Resize(int width, int height) {
    if (!_screen) {
        SDL_SetWindowSize(_device->Window(), width, height);
        return;
    }
    MakeScreen(width, height);
    // A window reports its new size through a system event. Without one, the event has to be
    // queued here.
    Queue({.kind = InputKind::Resized});
}

void Display::MakeScreen(int width, int height) {
    // `_screen` must be set first, because `SetTarget` and `Clear` choose the headless path by it.
    // Resetting the target then makes `Clear` reach the new screen instead of a texture.
    _screen = std::make_shared<DeviceTexture>(_device, width, height, true, "screen");
    SetTarget(nullptr);
    Clear({0, 0, 0, 1});
}

Rect Display::SafeArea() const {
    const Vec2 size = ScreenSize();
    // The y axis points up, so the bottom inset gives the minimum. With a height of 2000, a top
    // inset of 80 and a bottom inset of 40, the area reaches from 40 to 1920.
    return Rect::FromMinMax({_safeInsets.left, _safeInsets.bottom},
                            {size.x - _safeInsets.right, size.y - _safeInsets.top});
}

void Display::SetSafeInsets(const Border& pixels) {
    _safeInsets = pixels;
}

std::vector<InputEvent> Display::TakeEvents() {
    if (!_screen) PumpSystem();
    return std::exchange(_events, {});
}

float Display::Density() const {
    int width = 0;
    SDL_GetWindowSize(_device->Window(), &width, nullptr);
    // A window 1280 units wide with 2560 pixels gives 2. The lower limit of 1 avoids a division by
    // zero.
    return ScreenSize().x / static_cast<float>(std::max(1, width));
}

void Display::PumpSystem() {
    const Vec2 size = ScreenSize();
    const float density = Density();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        auto translated = _translator->Translate(event, size, density);
        if (!translated) continue;
        if (translated->kind == InputKind::Resized) TrimHeap();
        // Both times are unsigned milliseconds, so the difference stays right even when the
        // counter wraps around. An event 250 ms old gives 0.25.
        translated->secondsAgo = (SDL_GetTicks() - event.common.timestamp) / 1000.0;
        Queue(*std::move(translated));
    }
    // A minimised game must not keep the screen awake.
    _keepsScreenOn && !_device->IsMinimised() ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void Display::Queue(InputEvent event) {
    _events.push_back(std::move(event));
}

void Display::StartTextInput(const Rect& area) {
    const float density = Density();
    // The library expects window units, so the area is scaled before it is flipped. With density 2
    // and 1000 pixels of height, y 100 and height 40 become 50 and 20, which puts the top at 500 -
    // 70 = 430.
    const Rect units{area.position / density, area.size / density};
    const SDL_Rect rect = FlippedRect(units, ScreenSize().y / density);
    SDL_SetTextInputRect(&rect);
    SDL_StartTextInput();
}

void Display::StopTextInput() {
    SDL_StopTextInput();
}

void Display::RestartTextInput() {
    SDL_StopTextInput();
    SDL_StartTextInput();
}

std::string Display::ClipboardText() const {
    // The library allocates this text, so its own function must free it.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Display::SetClipboardText(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

bool Display::OpenAddress(const std::string& address) {
    // A custom opener takes precedence even with a window, and its result is returned without a
    // warning.
    if (_openAddress) return _openAddress(address);
    const bool opened = !_screen && SDL_OpenURL(address.c_str()) == 0;
    if (!opened) log::Warning("The address can't be opened on this system");
    return opened;
}

void Display::SetAddressOpener(std::function<bool(const std::string&)> opener) {
    _openAddress = std::move(opener);
}

void Display::KeepScreenOn(bool keepsOn) {
    // Takes effect when `PumpSystem` next runs, which also takes the minimised state into account.
    _keepsScreenOn = keepsOn;
}

}  // namespace engine
