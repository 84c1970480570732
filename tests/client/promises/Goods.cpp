/*
 * Counts goods in two independent ways so that tests can compare them: from the sprites and
 * numbers visible on the screen, and from the data in the server's world. Both sides use the same
 * names, either the constants below or the name of a skin, and the comparison depends on these
 * keys being equal. The remaining functions add up such counts and print them for failure
 * messages.
 */
#include "tests/client/promises/Goods.h"

#include <algorithm>
#include <cctype>

#include "client/core/GameServices.h"
#include "client/rewards/ItemSlot.h"
#include "client/shop/PriceButton.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "framework/assets/AssetsLoader.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/model/Skins.h"
#include "tests/driver/Reach.h"

namespace client {
namespace {

using engine::Image;
using game::model::Root;

constexpr const char* GEMS = "gems";
constexpr const char* ENERGY = "energy";
constexpr const char* EXPERIENCE = "experience";
constexpr const char* SEASON_POINTS = "season points";
constexpr const char* ATTACK_POINTS = "attack points";

// Sprites that stand for one kind of goods. NameOf() tries these first and looks for other sprites
// among the icons of skins.
constexpr std::pair<const char*, const char*> ICONS[] = {{"icons/gem", GEMS},
                                                         {"icons/energy", ENERGY},
                                                         {"icons/experience", EXPERIENCE},
                                                         {"icons/season", SEASON_POINTS},
                                                         {"icons/sword", ATTACK_POINTS}};

bool Shows(const Image& image, std::string_view sprite) {
    return image.GetSprite() && image.GetSprite()->name == sprite && engine::IsVisible(image.Owner());
}

/// Whether a lock is drawn over the part. Searches the parent, too, because some locks are siblings of what
/// they lock.
bool IsLocked(const engine::Node& part) {
    // Only a lock that overlaps the part counts, so a locked neighbour under the same parent
    // doesn't matter. The part must have a parent.
    const auto locks = [&part](const Image* image) {
        return Shows(*image, "icons/lock") &&
               !image->Owner().WorldBounds().Intersection(part.WorldBounds()).IsEmpty();
    };
    return std::ranges::any_of(part.Parent()->GetAllInChildren<Image>(), locks);
}

bool IsCollectedOrDuplicate(const ItemSlot& item) {
    const auto marks = [](const Image* image) {
        return Shows(*image, "icons/check") || Shows(*image, "icons/copy");
    };
    return std::ranges::any_of(item.Owner().GetAllInChildren<Image>(), marks);
}

/// Returns the name of the goods that the image shows, or an empty string if it shows something else.
std::string NameOf(const Image& image) {
    for (const auto& [icon, name] : ICONS)
        if (Shows(image, icon)) return name;
    if (!image.GetSprite() || !engine::IsVisible(image.Owner())) return "";
    const auto gender = GameServices::Data(&Root::player)->Gender();
    // A sprite doesn't tell which skin it shows, so go backwards: find the asset that holds this
    // very sprite, then the skin whose icon has the asset's id. Icons depend on gender, so the
    // player's own has to be used.
    for (const auto& asset : GameServices::GetService<framework::AssetsLoader>()->GetAllHandles()) {
        if (asset->GetAsset<engine::Sprite>() != image.GetSprite()) continue;
        for (const auto& skin : GameServices::Data(&Root::staticSkins)->Value())
            if (skin->GetIconAsset(gender) == asset->Info().id) return ValueOf(skin->name).value_or("");
    }
    return "";
}

/// Returns the last number next to an image, because promotions show the usual amount before the new one. 1
/// if there is no number.
std::int64_t CountNextTo(const Image& image) {
    // Everything but digits is dropped, so "x1,200" counts as 1200. With visible labels "50" and
    // "60" in this order the result is 60. Hidden labels and those without digits leave the count
    // as it is.
    std::string count = "1";
    for (const engine::Label* const label : image.Owner().Parent()->GetAllInChildren<engine::Label>()) {
        std::string digits = label->Text();
        std::erase_if(digits, [](unsigned char c) { return !std::isdigit(c); });
        if (!digits.empty() && engine::IsVisible(label->Owner())) count = digits;
    }
    return std::stoll(count);
}

}  // namespace

Goods PromisedGoods(const engine::Node& part) {
    Goods goods;
    if (IsLocked(part)) return goods;
    for (const Image* const image : part.GetAllInChildren<Image>()) {
        const auto* const item = image->Owner().GetInParents<ItemSlot>();
        if ((item && IsCollectedOrDuplicate(*item)) || image->Owner().GetInParents<PriceButton>()) continue;
        // Add instead of assigning, because a part can show the same goods more than once: 20 and
        // 5 energy are a promise of 25.
        if (const std::string name = NameOf(*image); !name.empty()) goods[name] += CountNextTo(*image);
    }
    return goods;
}

Goods OwnedGoods(const server::World& world, const server::Player& player) {
    using server::At;
    using server::Value;
    Goods goods{{GEMS, player.Number("gems")},
                {ENERGY, player.Number("en")},
                {EXPERIENCE, player.Number("xp")},
                {SEASON_POINTS, server::Number(At(player.own, {"player", "spass", "pts"}))}};
    // Attack points are measured by what they did: the player's scores in all lines of all battles
    // are added up. They therefore count only after they have been used. Without any score entry
    // the name is absent from the map, not 0.
    for (const auto& [id, battle] : At(world.Common(), {"battle_log"}).Members())
        for (const auto& [line, fighters] : At(battle, {"fighters"}).Members())
            if (const server::Json* const own = server::FindThing(fighters, player.id))
                goods[ATTACK_POINTS] += Value(*own, "sc");
    // The player's data has skins by id only, so go through the static skins to get the names that
    // NameOf() returns, too.
    for (const server::Json& item : At(world.Common(), {"static_skins"}).Items())
        goods[server::Text(At(item, {"n"}))] =
            server::Number(At(player.own, {"player_skins", std::to_string(Value(item, "id")), "c"}));
    return goods;
}

Goods& operator+=(Goods& goods, const Goods& more) {
    // A name that is new to the sum starts at 0, as std::map creates it.
    for (const auto& [name, count] : more) goods[name] += count;
    return goods;
}

std::string ToText(const Goods& goods) {
    std::string text;
    // The map is sorted by character codes, so capitalized names of skins come before "gems".
    // Counts of 0 are left out, and negative ones are printed.
    for (const auto& [name, count] : goods)
        if (count != 0) text += (text.empty() ? "" : ", ") + std::to_string(count) + " " + name;
    return text.empty() ? "nothing" : text;
}

}  // namespace client
