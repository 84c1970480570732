#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/render/Device.h"

namespace engine {

class Surface;

/// A drawing operation that hasn't been carried out yet.
struct DrawCommand {
    enum class Kind { Clear, Pixels, Triangles, KeepInside, KeepOutside };

    Kind kind = Kind::Clear;
    Color32 color;
    /// The surface that this command draws or uses as a mask, if any.
    std::shared_ptr<Surface> source;
    std::optional<PixelRect> clip;
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    Pixels pixels;
    /// The part of the surface that `pixels` replaces.
    PixelRect area;
};

/// The pixels behind a texture. Drawing into them can be postponed until the result is needed, so that most
/// pictures that nobody sees are never drawn. If a pending command still needs pixels that are about to
/// change, it is carried out first. The result is therefore always the same as without postponing.
class Surface : public std::enable_shared_from_this<Surface> {
public:
    /// Throws std::runtime_error if the device doesn't support textures of this size.
    Surface(std::shared_ptr<Device> device, int width, int height, bool isTarget, std::string name);
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    std::shared_ptr<Surface> CreateEmptyCopy() const;

    /// Adds a command to the pending ones. A command that clears the surface replaces all earlier ones.
    void Add(DrawCommand command);
    /// Carries out the pending commands and returns the finished texture. May change the render target.
    SDL_Texture* Finish();
    void Update(int x, int y, Pixels pixels);
    /// Call this before drawing into the surface without `Add`.
    void ExpectDrawing() { _isOpaque = false; }
    /// Whether the surface consists of pixels from `Update` that are all opaque.
    bool IsOpaque() const { return _isOpaque.value_or(false); }

private:
    void FinishUsers(const PixelRect& part);
    bool Needs(const Surface& source, const PixelRect& part) const;
    void CarryOut(const DrawCommand& command);

    std::shared_ptr<Device> _device;
    SDL_Texture* _handle = nullptr;
    int _width;
    int _height;
    bool _isTarget;
    std::string _name;
    /// Empty until the surface has been filled.
    std::optional<bool> _isOpaque;
    std::vector<DrawCommand> _commands;
    /// The surfaces whose pending commands draw from this one. Some may have carried them out already.
    std::vector<std::weak_ptr<Surface>> _users;
};

}  // namespace engine
