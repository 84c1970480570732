/*
 * Checks encoding, decoding, scaling and saving of pictures, mostly by sending generated pixels
 * through a round trip and comparing them. Gradient supplies pixels that differ by position, and
 * Jpeg turns pixels into a file in memory, since the tests need JPEG input as well as PNG. Broken
 * input is made by damaging good files in one specific way each, so that every error message can
 * be matched to its cause.
 */
#include "engine/render/Pixels.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/core/Files.h"
#include "tests/engine/data/DataFixture.h"

namespace engine {
namespace {

// Values wrap at 256. At 37 by 51 red and green stay below that (36 * 7 = 252, 50 * 5 = 250),
// while alpha wraps: 36 * 50 = 1800 becomes 8. The first row and column have alpha 0 but still
// carry colours, so a round trip also shows that colours of transparent pixels survive.
Pixels Gradient(int width, int height) {
    Pixels pixels(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            pixels.At(x, y) = {static_cast<std::uint8_t>(x * 7), static_cast<std::uint8_t>(y * 5), 90,
                               static_cast<std::uint8_t>(x * y)};
        }
    }
    return pixels;
}

// Takes a copy because SDL wants a pointer to writable pixels. The surface borrows that memory, so
// the pixels must outlive it.
std::vector<std::byte> Jpeg(Pixels pixels) {
    // The stream writes into this fixed buffer and can't enlarge it, so the picture has to fit
    // into 100000 bytes when compressed.
    std::vector<std::byte> file(100000);
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data.data(), pixels.width, pixels.height,
                                                              32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_RWops* stream = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
    // The 0 leaves the stream open, because its position is needed next as the length of the file.
    EXPECT_EQ(IMG_SaveJPG_RW(surface, stream, 0, 95), 0) << SDL_GetError();
    file.resize(static_cast<std::size_t>(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    SDL_FreeSurface(surface);
    return file;
}

TEST(PixelsTest, PngKeepsEveryPixel) {
    const Pixels pixels = Gradient(37, 51);
    const auto back = DecodePicture(EncodePng(pixels));
    ASSERT_TRUE(back);
    EXPECT_EQ(back->width, 37);
    EXPECT_EQ(back->data, pixels.data);
}

TEST(PixelsTest, IncompressiblePictureFitsIntoThePngBuffer) {
    Pixels pixels(300, 200);
    unsigned state = 1;
    for (Color32& c : pixels.data) {
        // The multiplication wraps at 32 bits. The lowest bits of such a sequence repeat quickly,
        // so the bytes are taken from higher ones to leave nothing to compress.
        state = state * 1664525 + 1013904223;
        c = Color32(static_cast<std::uint8_t>(state >> 24), static_cast<std::uint8_t>(state >> 16),
                    static_cast<std::uint8_t>(state >> 9), static_cast<std::uint8_t>(state >> 13));
    }
    const auto back = DecodePicture(EncodePng(pixels));
    ASSERT_TRUE(back);
    EXPECT_EQ(back->data, pixels.data);
}

TEST(PixelsTest, ReportsWhyAFileCannotBeDecoded) {
    const auto firstHalf = [](std::vector<std::byte> file) {
        file.resize(file.size() / 2);
        return file;
    };
    const auto withWrongByte = [](std::vector<std::byte> file) {
        file[file.size() / 2] ^= std::byte{0x55};
        return file;
    };
    const auto endsBeforeItsPicture = [] {
        // A PNG begins with 8 bytes of signature and a 25-byte header chunk. What follows here
        // announces a chunk of 4 bytes, but the file ends before them.
        constexpr std::size_t HEAD = 33;
        std::vector<std::byte> file = EncodePng(Gradient(64, 64));
        file.resize(HEAD);
        // The length 8 is given because the text starts with zero bytes and would otherwise count
        // as empty.
        for (const char c : std::string_view("\0\0\0\4gAMA", 8)) file.push_back(static_cast<std::byte>(c));
        return file;
    };
    const auto withManyScans = [](const std::vector<std::byte>& file) {
        std::string bytes(reinterpret_cast<const char*>(file.data()), file.size());
        // Takes everything from the last start-of-scan marker to the end of the file, including
        // the two bytes of the end marker. The loop leaves those two out and inserts each copy
        // before the end marker, so the file stays well formed apart from its 100 extra scans.
        const std::string scan = bytes.substr(bytes.rfind("\xFF\xDA"));
        for (int i = 0; i < 100; ++i) bytes.insert(bytes.size() - 2, scan, 0, scan.size() - 2);
        const auto more = std::as_bytes(std::span(bytes));
        return std::vector(more.begin(), more.end());
    };
    // An undamaged JPEG must decode first, or the JPEG cases below would prove nothing.
    ASSERT_TRUE(DecodePicture(Jpeg(Gradient(64, 64))));
    const std::pair<std::vector<std::byte>, std::string> cases[] = {
        {{}, "the file is empty"},
        {std::vector<std::byte>(100), "neither a PNG nor a JPEG picture"},
        {firstHalf(EncodePng(Gradient(64, 64))), "the picture is cut short"},
        {withWrongByte(EncodePng(Gradient(64, 64))), "damaged picture: "},
        {endsBeforeItsPicture(), "the picture is cut short"},
        {firstHalf(Jpeg(Gradient(64, 64))), "the picture is cut short"},
        {withManyScans(Jpeg(Gradient(8, 8))), "damaged picture: it has too many scans"},
        {EncodePng(Pixels(MAX_PICTURE_SIDE + 1, 1)), "too large: a side has 4097 pixels"},
        {Jpeg(Pixels(1, MAX_PICTURE_SIDE + 1)), "too large: a side has 4097 pixels"},
    };
    for (const auto& [file, why] : cases) {
        std::string error;
        EXPECT_FALSE(DecodePicture(file, &error));
        // The beginning is enough, so a message may go on with details after "damaged picture: ".
        EXPECT_TRUE(error.starts_with(why)) << error;
    }
}

TEST(PixelsTest, ResizesByTheNearestPixel) {
    const Pixels small = Resized(Gradient(6, 3), 2, 1);
    // Each new pixel takes the middle of its 3 by 3 block: (0 + 0.5) * 3 = 1.5 gives column 1, and
    // 1.5 * 3 = 4.5 gives column 4.
    EXPECT_EQ(small.data, (std::vector{Gradient(6, 3).At(1, 1), Gradient(6, 3).At(4, 1)}));
    EXPECT_EQ(Resized(small, 4, 2).At(3, 1), small.At(1, 0));
}

TEST(PixelsTest, HalvingAveragesColoursByTheirOpacity) {
    Pixels pixels(3, 2);
    pixels.data = {{200, 0, 0}, {0, 255, 0, 0}, {0, 0, 255}, {100, 0, 0}, {0, 255, 0, 0}, {0, 0, 255}};
    // The third column has no partner and is dropped. In the remaining block the green pixels have
    // alpha 0 and add no colour, so red is (200 + 100) / 2 = 150, and alpha is 2 * 255 / 4 = 127
    // rounded down.
    EXPECT_EQ(Halved(pixels).data, (std::vector{Color32(150, 0, 0, 127)}));
    // A side of 1 can't be halved and stays 1.
    EXPECT_EQ(Halved(Pixels(1, 1, {9, 8, 7})).data, (std::vector{Color32(9, 8, 7)}));
}

TEST(PixelsTest, DecodesOnSeveralThreads) {
    const std::vector<std::byte> file = EncodePng(Gradient(80, 80));
    std::atomic<int> decoded = 0;
    {
        // Leaving the block joins the threads, so the count is final when it is compared with 4 *
        // 10.
        std::vector<std::jthread> threads;
        for (int i = 0; i < 4; ++i) {
            threads.emplace_back([&] {
                for (int k = 0; k < 10; ++k) decoded += DecodePicture(file).has_value();
            });
        }
    }
    EXPECT_EQ(decoded, 40);
}

using PictureFileTest = DataFixture;

TEST_F(PictureFileTest, SavesPngAndReportsFailure) {
    std::string error;
    ASSERT_TRUE(SavePng(Gradient(5, 5), folder / "new" / "a.png", &error)) << error;
    const auto bytes = ReadFile(folder / "new" / "a.png");
    ASSERT_TRUE(bytes);
    EXPECT_TRUE(DecodePicture(std::as_bytes(std::span(*bytes))));

    // The parent of this path is the file saved above, so no folder can be made there.
    EXPECT_FALSE(SavePng(Gradient(5, 5), folder / "new" / "a.png" / "b.png", &error));
    EXPECT_TRUE(error.starts_with((folder / "new" / "a.png" / "b.png: ").string())) << error;
}

}  // namespace
}  // namespace engine
