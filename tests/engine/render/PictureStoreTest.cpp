/*
 * Drives a picture store with a hand-made clock and counts decodes to tell whether a picture
 * stayed on the device. Add registers a loader that counts its own calls, Region makes the store
 * load the picture, and Wait or Step moves time on so that unused pictures can go. Loaders may run
 * on another thread, so the counter they share with the tests is atomic.
 */
#include "engine/render/PictureStore.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "tests/engine/render/Drawing.h"

namespace engine {
namespace {

constexpr Color32 PAINT{10, 200, 30};

class PictureStoreTest : public testing::Test {
protected:
    PicturePtr Add(int side) {
        return pictures.Add([this, side] {
            ++decoded;
            return Pixels(side, side, PAINT);
        });
    }
    Color32 DrawnColor(const PicturePtr& picture, int x, int y) {
        // The bindings hold the region until the quad is drawn, and a held region keeps its
        // picture on the device.
        const auto [texture, uvMin, uvMax] = picture->Region();
        display.Clear({0, 0, 0, 1});
        DrawQuad(display, texture.get(), {0, 0}, {8, 8}, {}, uvMin, uvMax);
        return display.Read().At(x, y);
    }
    void Wait(double seconds) {
        for (int i = 0; i < 10; ++i) pictures.Step(now += seconds / 10);
    }

    Display display{InMemory(8, 8)};
    AtlasPages pages{display, 512};
    PictureStore pictures{pages};
    std::atomic<int> decoded = 0;
    double now = 0;
};

TEST_F(PictureStoreTest, PictureStaysOnTheDeviceWhileItIsUsedOrThereIsSpace) {
    const PicturePtr picture = Add(20);
    EXPECT_EQ(decoded, 0);
    EXPECT_PRED2(IsNear, DrawnColor(picture, 4, 4), PAINT);
    TextureRegion drawn = picture->Region();
    Wait(100);
    picture->Region();
    EXPECT_EQ(decoded, 1) << "its region is still held";

    drawn = {};
    Wait(100);
    picture->Region();
    EXPECT_EQ(decoded, 1) << "there are few other pictures";

    const PicturePtr others[] = {Add(4096), Add(4096)};
    const TextureRegion held[] = {others[0]->Region(), others[1]->Region()};
    // The two large pictures raised the count from 1 to 3. Setting it back makes the later checks
    // count the small picture alone.
    decoded = 1;
    Wait(9);
    picture->Region();
    Wait(9);
    picture->Region();
    EXPECT_EQ(decoded, 1) << "it was drawn again in time";
    Wait(30);
    EXPECT_PRED2(IsNear, DrawnColor(picture, 4, 4), PAINT);
    EXPECT_EQ(decoded, 2);
}

TEST_F(PictureStoreTest, PicturesUnusedForTheLongestTimeAreRemovedUntilTheOthersFit) {
    // There is space for three of them.
    const PicturePtr all[] = {Add(2800), Add(2800), Add(2800), Add(2800)};
    for (const PicturePtr& picture : all) picture->Region();
    Wait(9);
    all[0]->Region();
    // All four are now long unused, but removing one makes room. The first was drawn 9 seconds
    // after the others, so it isn't among the oldest.
    Wait(60);
    for (const int kept : {0, 2, 3}) all[kept]->Region();
    EXPECT_EQ(decoded, 4);
    all[1]->Region();
    EXPECT_EQ(decoded, 5);
}

TEST_F(PictureStoreTest, PreparesOnAnotherThreadAndInPieces) {
    const PicturePtr small = Add(20);
    const PicturePtr large = Add(3200);
    auto preparation = pictures.Prepare({small, large});
    int frames = 0;
    for (; preparation.KeepWaiting(); ++frames) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        pictures.Step(now);
    }
    EXPECT_GT(frames, 5);
    // The last corner is checked because it would still be empty if the final piece were missing.
    EXPECT_PRED2(IsNear, DrawnColor(large, 7, 7), PAINT);

    const PicturePtr wanted = Add(1600);
    preparation = pictures.Prepare({wanted});
    while (decoded < 3) std::this_thread::yield();
    // The loader counts itself before it makes the pixels, so they may not be ready yet. Drawing
    // has to finish this same load, since a second decode would raise the count to 4.
    pictures.Step(now);
    EXPECT_PRED2(IsNear, DrawnColor(wanted, 7, 7), PAINT)
        << "drawing it before it is prepared shows all of it";
    EXPECT_FALSE(preparation.KeepWaiting());
    EXPECT_EQ(decoded, 3);
}

TEST_F(PictureStoreTest, PreparationFinishesBeforeUnusedPicturesAreRemoved) {
    const PicturePtr picture = Add(20);
    picture->Region();
    Wait(30);
    auto preparation = pictures.Prepare({picture});
    // Bounds the wait: a preparation that never ends stops at 1000 frames and fails the check
    // below instead of hanging.
    int frames = 0;
    // Each of these frames is long enough to start another search for unused pictures.
    while (preparation.KeepWaiting() && ++frames < 1000) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        pictures.Step(now += 11);
    }
    EXPECT_LT(frames, 1000);
}

}  // namespace
}  // namespace engine
