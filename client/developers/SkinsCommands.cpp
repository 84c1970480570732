/*
 * Registers the `skins.` console commands, which print skins as text and change nothing. They read
 * either the catalogue of all skins or, for `skins.player`, the player's inventory. A result of
 * `null` means that the data isn't there or that no skin has the id, while an empty text means
 * that the data holds no matching skin.
 */
#include "client/core/GameServices.h"
#include "client/developers/DeveloperCommands.h"
#include "framework/console/CommandTable.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"
#include "game/rules/PlayerInventory.h"

namespace client::SkinsCommands {

using framework::SafeFormat;
using game::model::PlayerGender;
using game::model::Root;
using game::model::SkinGroup;
using game::model::StaticSkin;

namespace {

// Null until the static skins are available, so callers check it before use.
const game::model::StaticSkins* Catalogue() {
    return GameServices::Data(&Root::staticSkins);
}

// Prints one line for each skin, with a flag for each gender because a skin can suit both. The
// line break goes before every line but the first, so the text doesn't end with one.
std::string PrintAll() {
    if (!Catalogue()) return "null";
    std::string lines;
    for (const auto& skin : Catalogue()->Value())
        lines += (lines.empty() ? "" : "\n") + SafeFormat("{0}: male={1} female={2}", ValueOf(skin->id),
                                                          skin->IsForGender(PlayerGender::Male),
                                                          skin->IsForGender(PlayerGender::Female));
    return lines;
}

// A template, so that it takes both the catalogue's values and the list from the inventory. Skips
// skins that don't suit the gender, because the asset is looked up for that gender.
template <class Skins>
std::string PrintAssets(const Skins& skins, PlayerGender gender) {
    std::string lines;
    for (const std::shared_ptr<StaticSkin>& skin : skins)
        if (skin->IsForGender(gender))
            lines += (lines.empty() ? "" : "\n") +
                     SafeFormat("{0}: asset={1}", ValueOf(skin->id), skin->GetAsset(gender));
    return lines;
}

std::string PrintMale() {
    return Catalogue() ? PrintAssets(Catalogue()->Value(), PlayerGender::Male) : "null";
}

std::string PrintFemale() {
    return Catalogue() ? PrintAssets(Catalogue()->Value(), PlayerGender::Female) : "null";
}

// Starts with a line that repeats the chosen gender and group, so the result isn't empty even if
// no skin matches.
std::string PrintOwned(PlayerGender gender, SkinGroup group) {
    const auto* const game = GameServices::Gameplay();
    if (!game) return "null";
    return SafeFormat("Gender: {0} Group: {1}\n", engine::EnumName(gender), engine::EnumName(group)) +
           PrintAssets(game->PlayerInventory().GetSkins(group, true, gender), gender);
}

// A missing catalogue and an unknown id both give `null`.
std::string PrintSkin(std::uint64_t id) {
    const auto skin = Catalogue() ? Catalogue()->Get(id) : nullptr;
    if (!skin) return "null";
    // Tests for women first, so a skin for both genders prints `female`. `skins.all` shows the two
    // flags separately.
    return SafeFormat("{0}: group:{1} gender:{2}", id, engine::EnumName(ValueOf(skin->group)),
                      skin->IsForGender(PlayerGender::Female) ? "female" : "male");
}

}  // namespace

Commands All() {
    return framework::CommandTable("skins.", {{"all", PrintAll},
                                              {"male", PrintMale},
                                              {"female", PrintFemale},
                                              {"player", PrintOwned, {"gender", "group"}},
                                              {"get", PrintSkin, {"id"}}});
}

}  // namespace client::SkinsCommands
