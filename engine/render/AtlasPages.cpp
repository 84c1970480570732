#include "engine/render/AtlasPages.h"

#include <algorithm>

#include "engine/render/RectPacker.h"

namespace engine {
namespace {

/// The white square in the corner of each page; its middle is read without touching the pictures around it.
constexpr int WHITE_SIZE = 4;

Pixels WithRepeatedEdges(const Pixels& pixels) {
    Pixels framed(pixels.width + 2, pixels.height + 2);
    for (int y = 0; y < framed.height; ++y) {
        const Color32* from = &pixels.At(0, std::clamp(y - 1, 0, pixels.height - 1));
        Color32* to = &framed.At(0, y);
        to[0] = from[0];
        std::copy_n(from, pixels.width, to + 1);
        to[framed.width - 1] = from[pixels.width - 1];
    }
    return framed;
}

}  // namespace

struct AtlasPages::Page {
    TexturePtr texture;
    RectPacker packer;
};

AtlasPages::AtlasPages(Renderer& renderer, int pageSize) : _renderer(renderer), _pageSize(pageSize) {
    AddPage();
}

AtlasPages::~AtlasPages() = default;

AtlasRegion AtlasPages::Add(const Pixels& pixels) {
    if (pixels.data.empty()) return {FirstPage(), {0, 0}, {0, 0}};
    if (IsLarge(pixels)) return {_renderer.CreateTexture(pixels, "large picture"), {0, 0}, {1, 1}};
    const Pixels framed = WithRepeatedEdges(pixels);
    Page* page = nullptr;
    std::optional<RectPacker::Place> place;
    for (std::size_t i = 0; !place; ++i) {
        page = i < _pages.size() ? _pages[i].get() : &AddPage();
        place = page->packer.Add(framed.width, framed.height);
    }
    page->texture->Update(place->x, place->y, framed);

    const Vec2 corner{static_cast<float>(place->x + 1), static_cast<float>(place->y + 1)};
    const Vec2 size{static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
    const float scale = 1.0f / static_cast<float>(_pageSize);
    return {page->texture, corner * scale, (corner + size) * scale};
}

Vec2 AtlasPages::WhiteTexel() const {
    const float middle = WHITE_SIZE / 2.0f / static_cast<float>(_pageSize);
    return {middle, middle};
}

bool AtlasPages::IsPage(const Texture& texture) const {
    return std::ranges::any_of(_pages, [&](const auto& page) { return page->texture.get() == &texture; });
}

const TexturePtr& AtlasPages::FirstPage() const {
    return _pages.front()->texture;
}

bool AtlasPages::IsLarge(const Pixels& pixels) const {
    return pixels.width * pixels.height >= _pageSize * _pageSize / 16 ||
           std::max(pixels.width, pixels.height) + 2 > _pageSize - WHITE_SIZE;
}

AtlasPages::Page& AtlasPages::AddPage() {
    // Made like a target, whose pixels need not be sent: nothing outside the pictures is ever drawn.
    TexturePtr texture =
        _renderer.CreateTarget(_pageSize, _pageSize, "page " + std::to_string(_pages.size() + 1));
    _pages.push_back(std::make_unique<Page>(std::move(texture), RectPacker(_pageSize, _pageSize)));
    Page& page = *_pages.back();
    page.packer.Add(WHITE_SIZE, WHITE_SIZE);
    page.texture->Update(0, 0, Pixels(WHITE_SIZE, WHITE_SIZE, {255, 255, 255, 255}));
    return page;
}

}  // namespace engine
