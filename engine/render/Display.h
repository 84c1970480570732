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

/// The window, or a picture in memory that takes its place: what is drawn on, and where input, typed text
/// and the clipboard come from. One at a time; all calls belong to the main thread.
///
/// Without a window, drawing waits until somebody reads the result.
class Display : public Renderer {
public:
    /// Throws std::runtime_error when nothing can be drawn on.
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
    void Cut(const Texture& shape, bool keepOutside) override;
    void Present() override;
    Pixels Read() override;
    /// Draws what waits for a reader, for those who measure how long it takes.
    void Finish();

    /// Hands over what the next frame shows, once it is complete.
    void CaptureNext(std::function<void(const Pixels& screen)> callback);

    /// The size of the screen in pixels, whatever the current target is.
    Vec2 ScreenSize() const;
    void Resize(int width, int height);

    /// What no notch, rounded corner or gesture bar covers, in pixels from the lower-left corner.
    Rect SafeArea() const;
    /// Covers the given widths at the sides of the screen.
    void SetSafeInsets(const Border& pixels);

    /// Everything that has happened since the last call, in order.
    std::vector<InputEvent> TakeEvents();
    /// Adds an event as if it had come from the system.
    void Queue(InputEvent event);

    /// Opens the on-screen keyboard, if there is one, clear of the given area (in pixels from the lower-left
    /// corner), and begins to report typed text.
    void StartTextInput(const Rect& area);
    void StopTextInput();
    /// Makes an input method end the text that it is putting together.
    void RestartTextInput();

    std::string ClipboardText() const;
    void SetClipboardText(const std::string& text);

    /// Hands an address to the system's browser, store or mail program.
    bool OpenAddress(const std::string& address);
    /// Takes the system's place in OpenAddress. Without a window nothing else opens addresses.
    void SetAddressOpener(std::function<bool(const std::string&)> opener);

    /// Whether the screen stays lit while nobody touches it, as long as the window can be seen. At first it
    /// doesn't.
    void SetNeverSleeps(bool neverSleeps);

private:
    class DeviceTexture;

    /// What is drawn on without a window.
    const TexturePtr& Canvas() const;
    static std::shared_ptr<Surface>& SurfaceOf(const Texture& texture);
    void MakeScreen(int width, int height);
    /// The pixels in one of the window system's units: 2 on a screen at 200 %.
    float Density() const;
    void PumpSystem();

    std::shared_ptr<Device> _device;
    std::unique_ptr<EventTranslator> _translator;
    /// What stands in for the window when there is none.
    TexturePtr _screen;
    /// None for the screen.
    TexturePtr _target;
    std::optional<PixelRect> _clip;
    std::vector<Vertex> _vertices;
    std::vector<std::function<void(const Pixels&)>> _captures;
    std::vector<InputEvent> _events;
    Border _safeInsets;
    bool _neverSleeps = false;
    std::function<bool(const std::string&)> _openAddress;
};

}  // namespace engine
