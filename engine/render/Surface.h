#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/render/Device.h"

namespace engine {

class Surface;

/// One step of a drawing that waits to be carried out.
struct Stroke {
    enum class Kind { Clear, Pixels, Triangles, KeepInside, KeepOutside };

    Kind kind = Kind::Clear;
    Color32 color;
    /// What is drawn with, if anything.
    std::shared_ptr<Surface> source;
    std::optional<PixelRect> clip;
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    Pixels pixels;
    /// Where the pixels go.
    PixelRect area;
};

/// The pixels behind a texture. Drawing into them may wait until somebody looks at the result; most pictures
/// that nobody sees are then never drawn. Whatever else would change pixels that a waiting drawing needs has
/// it carried out first, so the result is always the same as without waiting.
class Surface : public std::enable_shared_from_this<Surface> {
public:
    /// Throws std::runtime_error when the device has no texture of that size.
    Surface(std::shared_ptr<Device> device, int width, int height, bool isTarget, std::string name);
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    /// The same without its content.
    std::shared_ptr<Surface> MakeAnother() const;

    /// Notes what is to be drawn. A stroke that clears makes all before it needless.
    void Add(Stroke stroke);
    /// Carries out what waits and answers the complete texture. May leave another target set.
    SDL_Texture* Finish();
    void Update(int x, int y, Pixels pixels);

private:
    void FinishUsers(const PixelRect& part);
    bool Needs(const Surface& source, const PixelRect& part) const;
    void CarryOut(const Stroke& stroke);

    std::shared_ptr<Device> _device;
    SDL_Texture* _handle = nullptr;
    int _width;
    int _height;
    bool _isTarget;
    std::string _name;
    std::vector<Stroke> _strokes;
    /// Those with strokes that draw from here, and some that had.
    std::vector<std::weak_ptr<Surface>> _users;
};

}  // namespace engine
