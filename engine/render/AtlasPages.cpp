/*
 * Places bordered pictures on shared square pages and returns regions whose texture pointer keeps
 * the place reserved. When the last copy of that pointer goes, the place is only queued in its
 * page, under a lock. The next `AddBordered` takes the queued places back before it looks for
 * room, so releasing a picture never touches a packer. The first page is never removed, because
 * other functions read it without checking that it exists.
 */
#include "engine/render/AtlasPages.h"

#include <algorithm>
#include <mutex>
#include <optional>

#include "engine/render/RectPacker.h"

namespace engine {
namespace {

/// The size of the white square in the corner of each page. It is large enough that reading its middle never
/// mixes in the neighbouring pictures.
constexpr int WHITE_SIZE = 4;

}  // namespace

struct AtlasPages::Page {
    Page(TexturePtr pageTexture, int size) : texture(std::move(pageTexture)), _size(size) { Empty(); }

    std::optional<RectPacker::Place> Add(int width, int height) {
        auto place = _packer->Add(width, height);
        // Counts pictures only. The white square isn't included, so a count of zero means that
        // nothing but the square is left.
        if (place) ++_placeCount;
        return place;
    }

    /// Marks a place to be freed by the next call of `FreeReleased`. Safe on any thread.
    void Release(const RectPacker::Place& place) {
        // The lock guards just the list of released places. The packer and the count have no lock
        // and must stay out of this method.
        const std::lock_guard lock(_mutex);
        _released.push_back(place);
    }

    /// Returns whether this has emptied the page.
    bool FreeReleased() {
        // Swapping the list out keeps the lock short: the packer works through the places after it
        // has been released.
        std::vector<RectPacker::Place> released;
        {
            const std::lock_guard lock(_mutex);
            released.swap(_released);
        }
        if (released.empty()) return false;
        _placeCount -= released.size();
        if (_placeCount == 0) {
            // A new packer gets the whole area back at once, so the places needn't be removed one
            // by one.
            Empty();
            return true;
        }
        for (const RectPacker::Place& place : released) _packer->Remove(place);
        return false;
    }

    const TexturePtr texture;

private:
    void Empty() {
        _packer.emplace(_size, _size);
        // This has to be the first place in the new packer. The rest of the class expects it at 0,
        // 0, where `AddPage` paints the square and `WhiteTexel` points.
        _packer->Add(WHITE_SIZE, WHITE_SIZE);
    }

    int _size;
    std::optional<RectPacker> _packer;
    std::size_t _placeCount = 0;
    std::mutex _mutex;
    std::vector<RectPacker::Place> _released;
};

/// Shared by all copies of a region's texture pointer. Releases the region's place when the last of them is
/// destroyed.
struct AtlasPages::PlaceOwner {
    PlaceOwner(std::shared_ptr<Page> p, const RectPacker::Place& at) : page(std::move(p)), place(at) {}
    // The owner shares the page, so the page still exists here even if it has left the list of
    // pages. Copying is forbidden because each copy would release the same place again.
    ~PlaceOwner() { page->Release(place); }
    PlaceOwner(const PlaceOwner&) = delete;
    PlaceOwner& operator=(const PlaceOwner&) = delete;

    const std::shared_ptr<Page> page;
    const RectPacker::Place place;
};

AtlasPages::AtlasPages(Renderer& renderer, int pageSize) : _renderer(renderer), _pageSize(pageSize) {
    AddPage();
}

AtlasPages::~AtlasPages() = default;

TextureRegion AtlasPages::Add(const Pixels& pixels) {
    // An empty picture takes up no place. It gets a region without area on the first page.
    if (pixels.data.empty()) return {FirstPage(), {0, 0}, {0, 0}};
    if (IsLarge(pixels.width, pixels.height)) {
        const TexturePtr texture = AddLarge(pixels.width, pixels.height);
        texture->Update(0, 0, pixels);
        return {texture};
    }
    return AddBordered(WithRepeatedEdges(pixels));
}

TextureRegion AtlasPages::AddBordered(Pixels bordered) {
    const auto isEmpty = [](const std::shared_ptr<Page>& page) { return page->FreeReleased(); };
    // The result is ignored on purpose: the first page is cleared like the others but stays in the
    // list even when it is empty.
    isEmpty(_pages.front());
    _pages.erase(std::remove_if(_pages.begin() + 1, _pages.end(), isEmpty), _pages.end());

    // Measured now, because the pixels are moved away below. The border of one pixel on each side
    // isn't part of the region.
    const Vec2 size{static_cast<float>(bordered.width - 2), static_cast<float>(bordered.height - 2)};
    std::shared_ptr<Page> page;
    std::optional<RectPacker::Place> place;
    // Takes the first page with room and adds a new one after the last has failed. The loop ends
    // only if the picture fits on an empty page, so callers that skip `Add` must check `IsLarge`
    // first.
    for (std::size_t i = 0; !place; ++i) {
        if (i == _pages.size()) AddPage();
        page = _pages[i];
        place = page->Add(bordered.width, bordered.height);
    }
    page->texture->Update(place->x, place->y, std::move(bordered));

    // Skips the border. A picture 10 pixels wide at x = 4 on a page of 2048 spans 5 / 2048 to 15 /
    // 2048.
    const Vec2 corner{static_cast<float>(place->x + 1), static_cast<float>(place->y + 1)};
    const float scale = 1.0f / static_cast<float>(_pageSize);
    // Must be read before the next line moves `page` into the owner.
    Texture* const texture = page->texture.get();
    const auto owner = std::make_shared<PlaceOwner>(std::move(page), *place);
    // This pointer refers to the texture but shares the owner's reference count, so its last copy
    // destroys the owner and thereby releases the place.
    return {TexturePtr(owner, texture), corner * scale, (corner + size) * scale};
}

Pixels AtlasPages::WithRepeatedEdges(const Pixels& pixels) {
    Pixels bordered(pixels.width + 2, pixels.height + 2);
    for (int y = 0; y < bordered.height; ++y) {
        // The first and last rows are used twice: a picture 3 pixels high fills the five rows from
        // 0, 0, 1, 2, 2. It must have at least one pixel.
        const Color32* from = &pixels.At(0, std::clamp(y - 1, 0, pixels.height - 1));
        Color32* to = &bordered.At(0, y);
        to[0] = from[0];
        std::copy_n(from, pixels.width, to + 1);
        to[bordered.width - 1] = from[pixels.width - 1];
    }
    return bordered;
}

bool AtlasPages::IsLarge(int width, int height) const {
    // With pages of 2048, 512 x 512 is just large enough for its own texture. The second test
    // leaves room for the border and the white square, so the longest side allowed is 2042.
    return width * height >= _pageSize * _pageSize / 16 ||
           std::max(width, height) + 2 > _pageSize - WHITE_SIZE;
}

TexturePtr AtlasPages::AddLarge(int width, int height) {
    return _renderer.CreateTarget(width, height, "large picture");
}

Vec2 AtlasPages::WhiteTexel() const {
    // The centre of the square: 2 / 2048 for a page of 2048.
    const float middle = WHITE_SIZE / 2.0f / static_cast<float>(_pageSize);
    return {middle, middle};
}

bool AtlasPages::IsPage(const Texture& texture) const {
    return std::ranges::any_of(_pages, [&](const auto& page) { return page->texture.get() == &texture; });
}

const TexturePtr& AtlasPages::FirstPage() const {
    return _pages.front()->texture;
}

void AtlasPages::AddPage() {
    // Created as a target, so that no initial pixels have to be sent. Only the parts that have been filled
    // are ever drawn.
    TexturePtr texture =
        _renderer.CreateTarget(_pageSize, _pageSize, "page " + std::to_string(_pages.size() + 1));
    texture->Update(0, 0, Pixels(WHITE_SIZE, WHITE_SIZE, {255, 255, 255, 255}));
    _pages.push_back(std::make_shared<Page>(std::move(texture), _pageSize));
}

}  // namespace engine
