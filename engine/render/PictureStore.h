#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/AtlasPages.h"

namespace engine {

/// Sends pictures to the graphics device when they are drawn or prepared. When there are many, it removes
/// those that haven't been used for a while. Pictures may outlive the store, but must not be drawn after
/// that.
class PictureStore {
public:
    /// Returns the pixels of a picture. Called on any thread, each time that they are needed. If it throws,
    /// the reason is logged and the picture shows nothing.
    using Decoder = std::function<Pixels()>;

    explicit PictureStore(AtlasPages& pages);
    ~PictureStore();
    PictureStore(const PictureStore&) = delete;
    PictureStore& operator=(const PictureStore&) = delete;

    /// Set `size` if the exact size isn't a whole number of pixels. Only a part of the last column or row
    /// then belongs to the picture. By default, all pixels belong to it.
    PicturePtr Add(Decoder decode, Vec2 size = {});
    /// Returns a picture that shows `original` with changed pixels. `change` is called on any thread, each
    /// time that the pixels are needed. Returns null if the original's pixels exist only on the graphics
    /// device.
    PicturePtr AddChanged(const PicturePtr& original, std::function<void(Pixels&)> change);

    class Preparation;
    /// Decodes pictures on another thread and sends them to the graphics device during the next frames, so
    /// that drawing them doesn't delay a frame. Routines wait for that with `co_await`. Pictures that aren't
    /// drawn soon after that are removed again.
    Preparation Prepare(const std::vector<PicturePtr>& pictures);

    /// Call this once a frame, with the time in seconds.
    void Step(double now);

private:
    class Loaded;
    class Decoding;

    struct Upload;

    void Load(Loaded& picture);
    /// Sends pieces of a picture until `pixelsLeft` is used up, and subtracts their pixels from it. Returns
    /// whether the whole picture has been sent.
    bool Send(Upload& upload, int& pixelsLeft);
    void Arrive(const Upload& upload, const TextureRegion& region);

    AtlasPages& _pages;
    std::vector<std::weak_ptr<Loaded>> _resident;
    double _nextSweep = 0;
    std::unique_ptr<Upload> _upload;
    /// The last member, so that its thread ends before the others are destroyed.
    std::unique_ptr<Decoding> _decoding;
};

/// The pictures of one `Prepare` call that aren't on the graphics device yet.
class PictureStore::Preparation {
public:
    bool KeepWaiting();

private:
    friend class PictureStore;
    std::vector<std::shared_ptr<Loaded>> _pictures;
};

}  // namespace engine
