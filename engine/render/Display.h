#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/render/InputEvent.h"
#include "engine/render/Renderer.h"

namespace engine {

class Device;
class EventTranslator;
class Surface;

/// The screen that the game draws on: a window or, in headless mode, a picture in memory. It also provides
/// input, typed text and the clipboard. Create only one display at a time. Main thread only.
///
/// In headless mode, drawing is postponed until the result is needed.
class Display : public Renderer {
public:
    /// Throws std::runtime_error if no window or renderer can be created.
    explicit Display(const DisplayConfig& config);
    ~Display() override;

    Vec2 Size() const override;
    std::string DeviceName() const override;
    TexturePtr CreateTexture(const Pixels& pixels, std::string name) override;
    TexturePtr CreateTarget(int width, int height, std::string name) override;
    void SetTarget(const TexturePtr& target) override;
    void Clear(Color color) override;
    void SetClip(const PixelRect* clip) override;
    void Draw(const Texture* texture, std::span<const Vertex> vertices,
              std::span<const int> indices) override;
    void ApplyMask(const Texture& shape, bool keepOutside) override;
    void Present() override;
    Pixels Read() override;
    /// Sends the pending drawing into the current target to the graphics device, so that benchmarks can
    /// measure the main thread's work for it or leave it out. Doesn't wait until the device has finished.
    void Finish();

    /// Calls `callback` once, with the content of the next complete frame.
    void CaptureNext(std::function<void(const Pixels& screen)> callback);

    /// The size of the screen in pixels, even while drawing into a texture.
    Vec2 ScreenSize() const;
    void Resize(int width, int height);

    /// The part of the screen that isn't covered by a notch, rounded corners or a gesture bar, in pixels from
    /// the lower-left corner. By default, this is the whole screen.
    Rect SafeArea() const;
    /// Sets the width of the covered strip at each side of the screen, which `SafeArea` leaves out.
    void SetSafeInsets(const Border& pixels);

    /// Returns all events since the last call, in order.
    std::vector<InputEvent> TakeEvents();
    /// Adds an event as if it had come from the system.
    void Queue(InputEvent event);

    /// Starts to report typed text. Opens the on-screen keyboard, if there is one, so that it doesn't cover
    /// `area`, which is in pixels from the lower-left corner.
    void StartTextInput(const Rect& area);
    void StopTextInput();
    /// Makes the input method end its unfinished text.
    void RestartTextInput();

    std::string ClipboardText() const;
    void SetClipboardText(const std::string& text);

    /// Opens an address in the system's browser, store or mail program. Returns whether that was possible.
    bool OpenAddress(const std::string& address);
    /// Makes `OpenAddress` call `opener` instead of the system. Without a window, addresses can only be
    /// opened this way.
    void SetAddressOpener(std::function<bool(const std::string&)> opener);

    /// Sets whether the screen stays on while nobody touches it, as long as the window isn't minimised. Off
    /// by default.
    void KeepScreenOn(bool keepsOn);

private:
    class DeviceTexture;

    /// The texture to draw into when there is no window: the current target or the screen.
    const TexturePtr& Canvas() const;
    static std::shared_ptr<Surface>& SurfaceOf(const Texture& texture);
    void MakeScreen(int width, int height);
    /// Pixels per unit of the window system, for example 2 if it scales windows to 200%.
    float Density() const;
    void PumpSystem();

    std::shared_ptr<Device> _device;
    std::unique_ptr<EventTranslator> _translator;
    /// The picture in memory that replaces the window in headless mode, otherwise null.
    TexturePtr _screen;
    /// Null while drawing to the screen.
    TexturePtr _target;
    std::optional<PixelRect> _clip;
    std::vector<Vertex> _vertices;
    std::vector<std::function<void(const Pixels&)>> _captures;
    std::vector<InputEvent> _events;
    Border _safeInsets;
    bool _keepsScreenOn = false;
    std::function<bool(const std::string&)> _openAddress;
};

}  // namespace engine
