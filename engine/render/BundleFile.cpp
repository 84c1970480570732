/*
 * Writes a bundle as one string of bytes and reads it back. The order is the magic text, the
 * packed and the unpacked size, the compressed JSON, and the album as it is. Offsets in the file
 * count from the start of the album. `Read` checks them against the bytes that are left, then
 * shifts them to count from the start of the file, so that it can keep the whole file as the album
 * without copying it.
 */
#include "engine/render/BundleFile.h"

#include <zlib.h>

#include <array>
#include <cmath>
#include <cstdint>

namespace engine {
namespace {

/// The first bytes of a bundle file. The last character is the format's version, which increases when older
/// games can't read the format any more.
constexpr std::string_view MAGIC = "BNDL1";
// 5 + 2 * 4 = 13 bytes.
constexpr std::size_t HEAD_SIZE = MAGIC.size() + 2 * sizeof(std::uint32_t);
/// The largest accepted size of the unpacked data, in bytes. This is far more than bundles need, but keeps
/// damaged ones from exhausting the memory.
constexpr std::uint32_t MAX_DATA_SIZE = 16 << 20;

// Writes the lowest 32 bits with the lowest byte first, whatever the machine's own order: 300
// becomes 44, 1, 0, 0.
void AddNumber(std::string& bytes, std::size_t number) {
    for (const int shift : {0, 8, 16, 24}) bytes.push_back(static_cast<char>(number >> shift));
}

std::uint32_t NumberAt(std::string_view bytes, std::size_t place) {
    std::uint32_t number = 0;
    // Starts with the highest byte, so 44, 1, 0, 0 gives 1 * 256 + 44 = 300. The cast keeps bytes
    // above 127 from turning negative and setting the higher bits. The caller must make sure that
    // four bytes are there.
    for (const std::size_t i : {3, 2, 1, 0})
        number = number << 8 | static_cast<unsigned char>(bytes[place + i]);
    return number;
}

std::string Pack(const std::string& data) {
    // The buffer starts at the largest size that compression can need. `compress2` then sets
    // `size` to the bytes it used, and the rest is cut off.
    uLongf size = compressBound(data.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()),
              data.size(), Z_BEST_COMPRESSION);
    packed.resize(size);
    return packed;
}

/// Returns an empty string if the bytes are damaged.
std::string Unpack(std::string_view packed, std::uint32_t size) {
    std::string data(size, '\0');
    uLongf unpackedSize = size;
    const int result = uncompress(reinterpret_cast<Bytef*>(data.data()), &unpackedSize,
                                  reinterpret_cast<const Bytef*>(packed.data()), packed.size());
    // The length has to match exactly. Longer data doesn't fit the buffer and makes zlib fail,
    // while shorter data is caught by the comparison.
    return result == Z_OK && unpackedSize == size ? data : std::string();
}

const Json& Need(const Json& json, std::string_view member) {
    if (const Json* const found = json.Find(member)) return *found;
    throw DataError(json.Place() + ": \"" + std::string(member) + "\" is missing");
}

void CheckPicture(const AlbumEntry& entry, std::uint64_t albumSize, const std::string& name) {
    // Subtracts instead of adding offset and length, because a huge sum could wrap around and seem
    // to fit. With an album of 100 bytes, offset 90 and length 20 fail, since 20 > 10.
    const bool isInside = entry.offset <= albumSize && entry.length <= albumSize - entry.offset;
    // NaN fails the comparisons with 0, and an infinite side makes the sum infinite.
    const bool hasSize = entry.size.x > 0 && entry.size.y > 0 && std::isfinite(entry.size.x + entry.size.y);
    if (!isInside || !hasSize) throw DataError(name + ": the picture \"" + entry.name + "\" is damaged");
}

}  // namespace

std::string BundleFile::Write() const {
    Json names = Json::List();
    for (const std::string& object : objects) names.Add(object);
    const std::string text = Json::Object({{"objects", std::move(names)},
                                           {"scale", static_cast<double>(scale)},
                                           {"pictures", WriteListing(pictures)},
                                           {"data", data}})
                                 .Write(1);
    const std::string packed = Pack(text);
    std::string bytes(MAGIC);
    AddNumber(bytes, packed.size());
    // `Read` needs the unpacked size to create its buffer before it unpacks.
    AddNumber(bytes, text.size());
    return bytes + packed + (album ? *album : "");
}

BundleFile BundleFile::Read(std::string bytes, const std::string& name) {
    if (bytes.size() < HEAD_SIZE || !bytes.starts_with(MAGIC))
        throw DataError(name + ": this isn't a bundle");
    const std::uint32_t packedSize = NumberAt(bytes, MAGIC.size());
    const std::uint32_t size = NumberAt(bytes, MAGIC.size() + sizeof(std::uint32_t));
    // The subtraction can't wrap, because the file has at least a whole header. The limit is
    // tested before `Unpack` allocates that much memory.
    const bool isWhole = packedSize <= bytes.size() - HEAD_SIZE && size <= MAX_DATA_SIZE;
    const std::string text =
        isWhole ? Unpack(std::string_view(bytes).substr(HEAD_SIZE, packedSize), size) : std::string();
    // All kinds of damage so far end here as an empty text: a cut-off file, too large a size or
    // data that can't be unpacked.
    if (text.empty()) throw DataError(name + ": the bundle is damaged");

    const Json json = Json::Parse(text, name);
    BundleFile file;
    for (const Json& object : Need(json, "objects").Items())
        if (const std::string* const path = object.AsText()) file.objects.push_back(*path);
    file.data = Need(json, "data");
    // A scale that isn't a number becomes 0, which the next check rejects.
    file.scale = static_cast<float>(Need(json, "scale").AsFloat().value_or(0));
    if (!(file.scale > 0 && std::isfinite(file.scale)))
        throw DataError(name + ": the scale of the pictures is invalid");

    const std::uint64_t albumStart = HEAD_SIZE + packedSize;
    file.pictures = ReadListing(Need(json, "pictures"));
    for (AlbumEntry& entry : file.pictures) {
        // The compressed part was found to lie inside the file, so this difference can't be
        // negative.
        CheckPicture(entry, bytes.size() - albumStart, name);
        // With 200 compressed bytes the album starts at 213, and an offset of 50 becomes 263.
        entry.offset += albumStart;
    }
    // Comes last, because the size of `bytes` is needed until here.
    file.album = std::make_shared<const std::string>(std::move(bytes));
    return file;
}

}  // namespace engine
