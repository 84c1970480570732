// Makes the files that players download one by one: pictures and bundles, with a hash of their content in the
// name. Some ship with the game; the server offers all of them. content/bundles/README.md describes the
// source folder.

#include <openssl/evp.h>

#include <array>
#include <iostream>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/core/Files.h"
#include "engine/data/Json.h"
#include "engine/render/BundleFile.h"

namespace {

using namespace engine;
namespace fs = std::filesystem;

// Delivery::Make runs once through the qualities and hands pictures and bundles to Add, which
// names each file, requires an id for it and writes it to the server's folder. If "ships" in
// package.json asks for this quality, Add also copies the file to the package. MakeBundle merges a
// folder's JSON files with the pictures that ReadAlbum finds for it. Add fills _included and
// _shipped along the way, so Make can use them only after the loop.
constexpr const char* PICTURES = "pictures";
/// The object that is loaded from a bundle unless the file name selects another one.
constexpr const char* MAIN = "main";

// The percentage names the server's subfolder and is compared with the values in "ships". The
// scale is text because it becomes part of a file name; MakeBundle converts it to a number.
struct Quality {
    int percent;
    /// The scale in the names of the albums.
    const char* scale;
};
constexpr std::array QUALITIES = {Quality{100, "2"}, Quality{50, "1"}};

std::string Read(const fs::path& path) {
    std::string why;
    auto bytes = ReadFile(path, &why);
    if (!bytes) throw std::runtime_error(why);
    return *std::move(bytes);
}

void Write(const fs::path& path, const std::string& bytes) {
    std::string why;
    if (!WriteFile(path, bytes, &why)) throw std::runtime_error(why);
}

std::string Md5(const std::string& bytes) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned size = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, EVP_md5(), nullptr))
        throw std::runtime_error("can't compute an MD5 hash");
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        // The high half comes first: 0xA7 gives 10 and 7, so "a7". The 16 bytes of an MD5 hash
        // become 32 digits.
        for (const int digit : {digest[i] >> 4, digest[i] & 15}) text += "0123456789abcdef"[digit];
    }
    return text;
}

/// All pictures of one folder at one scale.
struct Album {
    std::vector<AlbumEntry> entries;
    std::string bytes;
};

Album ReadAlbum(const fs::path& folder, const std::string& name, const Quality& quality) {
    const fs::path listing = folder / (name + "@" + quality.scale + ".json");
    // A bundle needs no pictures, so a missing listing gives an empty album. A listing without its
    // album file throws in Read.
    if (!fs::exists(listing)) return {};
    Album album{ReadListing(Json::Parse(Read(listing), listing.string())),
                Read(fs::path(listing).replace_extension(".album"))};
    // Removes the album's name and one separator: in the album "pictures", 9 characters go and
    // "pictures/sun" becomes "sun".
    for (AlbumEntry& entry : album.entries) entry.name.erase(0, name.size() + 1);
    return album;
}

BundleFile MakeBundle(const fs::path& folder, Album album, const Quality& quality) {
    // Sorted by path, because a directory walk has no fixed order. Otherwise the order of the
    // objects could change between runs, and the hash in the file name with it.
    std::map<std::string, Json> data;
    for (const auto& file : fs::recursive_directory_iterator(folder)) {
        // Names that begin with "." belong to unsaved changes in text editors.
        if (file.path().extension() != ".json" || file.path().filename().string().starts_with('.')) continue;
        const fs::path path = file.path().lexically_relative(folder);
        // The key is the path inside the bundle without its extension, with "/" on all platforms:
        // "parts/door.json" becomes "parts/door".
        data[fs::path(path).replace_extension().generic_string()] =
            Json::Parse(Read(file.path()), file.path().string());
    }
    BundleFile bundle{.pictures = std::move(album.entries)};
    if (data.contains(MAIN)) bundle.objects.push_back(MAIN);
    bundle.scale = std::stof(quality.scale);
    for (auto& [path, json] : data) {
        // Only files directly in the bundle's folder are objects. Those in subfolders are stored
        // as data, but can't be selected by a file name.
        if (path != MAIN && path.find('/') == std::string::npos) bundle.objects.push_back(path);
        bundle.data.Set(path, std::move(json));
    }
    if (bundle.objects.empty()) throw std::runtime_error(folder.string() + " contains no object");
    bundle.album = std::make_shared<const std::string>(std::move(album.bytes));
    return bundle;
}

class Delivery {
public:
    // Both JSON files are parsed here, so a broken one throws before Make deletes the previous
    // output.
    Delivery(const fs::path& folder, fs::path albums, const fs::path& ids, fs::path output)
        : _folder(folder),
          _albums(std::move(albums)),
          _output(std::move(output)),
          _ids(Json::Parse(Read(ids), ids.string())),
          _package(Json::Parse(Read(folder / "package.json"), (folder / "package.json").string())) {}

    void Make() {
        CheckIds();
        // File names contain a hash, so changed content gets a new name and wouldn't overwrite its
        // predecessor. Without this, old files would pile up.
        for (const char* part : {"package", "server"}) fs::remove_all(_output / part);
        std::set<fs::path> bundles;
        for (const auto& entry : fs::directory_iterator(_folder))
            if (entry.is_directory() && entry.path().filename() != PICTURES) bundles.insert(entry.path());
        for (const Quality& quality : QUALITIES) {
            const Album pictures = ReadAlbum(_albums, PICTURES, quality);
            for (const AlbumEntry& picture : pictures.entries) {
                const std::string png = pictures.bytes.substr(picture.offset, picture.length);
                for (const std::string& name : NamesOf(picture.name))
                    Add("i_", name, "", "png", png, quality);
            }
            for (const fs::path& bundle : bundles) {
                const std::string name = bundle.filename().string();
                const BundleFile file = MakeBundle(bundle, ReadAlbum(_albums, name, quality), quality);
                const std::string bytes = file.Write();
                // Each object gets its own file with the bytes of the whole bundle; only the name
                // differs. Object "gate" of bundle "town" needs an id for "town_gate" and becomes
                // "a_town_gate__gate_" plus hash and extension.
                for (const std::string& object : file.objects) {
                    if (object == MAIN)
                        AddForAll(name, bytes, quality);
                    else
                        Add("a_", name + "_" + object, "__" + object, BUNDLE_EXTENSION, bytes, quality);
                }
            }
        }
        // Add records a name only when the quality matches too, so an entry that asks for 75
        // percent ends up here even if its picture exists.
        for (const auto& [name, quality] : Need("ships").Members())
            if (!_shipped.contains(name))
                throw std::runtime_error(quality.Place() + ": there is no picture or bundle " + name);
        Write(_output / "package/bundles_included.json", _included.Write(1));
    }

private:
    /// Throws if two names have the same id: one picture would be shown instead of the other.
    void CheckIds() const {
        std::map<std::string, std::string> names;
        for (const auto& [name, id] : _ids.Members()) {
            // Ids are compared as JSON text. If the id is already there, try_emplace keeps the
            // earlier name, which the message then reports.
            const auto [other, isNew] = names.try_emplace(id.Write(), name);
            if (!isNew) throw std::runtime_error(id.Place() + ": " + other->second + " has the same id");
        }
    }

    const Json& Need(std::string_view section) const {
        if (const Json* const found = _package.Find(section)) return *found;
        throw std::runtime_error("package.json has no " + std::string(section));
    }

    // The name itself comes first, then one more for each ending whose start matches. With "tree"
    // mapped to "_red" and "_blue", "tree" gives "tree", "tree_red" and "tree_blue"; "treehouse"
    // matches as well.
    std::vector<std::string> NamesOf(const std::string& own) const {
        std::vector<std::string> names{own};
        for (const auto& [start, endings] : Need("shared").Members()) {
            if (!own.starts_with(start)) continue;
            for (const Json& ending : endings.Items()) names.push_back(own + *ending.AsText());
        }
        return names;
    }

    /// Adds a bundle under each of its names. If it has several, those without an id on the server are
    /// skipped.
    void AddForAll(const std::string& bundle, const std::string& bytes, const Quality& quality) {
        std::vector<std::string> names = NamesOf(bundle);
        // A single name stays in the list even without an id, so that Add throws for it. With
        // several names, it's an error only if none is left.
        if (names.size() > 1) std::erase_if(names, [this](const auto& name) { return !_ids.Find(name); });
        if (names.empty()) throw std::runtime_error("the server's pictures.json has no id for " + bundle);
        for (const std::string& name : names) Add("a_", name, "", BUNDLE_EXTENSION, bytes, quality);
    }

    /// `object` is the part of the file name that selects one object of a bundle; empty for pictures and for
    /// the bundle's main object.
    void Add(std::string_view kind, const std::string& name, const std::string& object,
             std::string_view extension, const std::string& bytes, const Quality& quality) {
        // Looked up before anything is written, so a name without an id leaves no file behind.
        const Json* const id = _ids.Find(name);
        if (!id) throw std::runtime_error("the server's pictures.json has no id for " + name);
        const std::string file =
            std::string(kind) + name + object + "_" + Md5(bytes) + "." + std::string(extension);
        Write(_output / "server" / std::to_string(quality.percent) / file, bytes);

        // A name ships in one quality at most, since its value in "ships" is a single percentage.
        // The other qualities are only on the server.
        const Json* const shipped = Need("ships").Find(name);
        if (!shipped || shipped->AsInteger<int>() != quality.percent) return;
        Write(_output / "package/bundles_included" / file, bytes);
        _included.Add(Json::Object({{"Id", *id}, {"Quality", quality.percent}, {"FileName", file}}));
        _shipped.insert(name);
    }

    fs::path _folder;
    fs::path _albums;
    fs::path _output;
    Json _ids;
    Json _package;
    Json _included = Json::List();
    // Names that Add has put into the package, kept so that Make can find entries of "ships" that
    // nothing has fulfilled.
    std::set<std::string> _shipped;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 5) {
        std::cerr << "delivery <folder> <folder of its albums> <ids by name> <output>\n";
        return 2;
    }
    try {
        Delivery(arguments[1], arguments[2], arguments[3], arguments[4]).Make();
        return 0;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
