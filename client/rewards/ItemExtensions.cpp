/*
 * Adds marks and animations to the picture of an item. Most extensions turn one fact about the
 * item into the state of a switch each time `Setup` runs. Those about skins go through FindSkin.h,
 * so items of other kinds count as skin 0. `ItemAnimatorExtension` ignores the item and is driven
 * by its callers instead.
 */
#include "client/rewards/ItemExtensions.h"

#include "client/core/GameServices.h"
#include "client/rewards/FindSkin.h"
#include "game/actions/Gameplay.h"
#include "game/model/Skins.h"
#include "game/rules/PlayerInventory.h"

namespace client {
namespace {

// The lowest quality that counts as legendary. Higher ones count too.
constexpr int LEGENDARY = 4;
constexpr engine::NameHash HIDDEN("hidden");
constexpr engine::NameHash COLLECT("collect");

// Returns 0 for null, for items of other kinds and for unknown skins.
int QualityOf(const game::model::ItemConfig* item) {
    const auto skin = FindSkin(item);
    return skin ? ValueOf(skin->quality) : 0;
}

}  // namespace

void ItemAnimatorExtension::Describe(engine::Descriptor<ItemAnimatorExtension>& d) {
    d.RequiredFields<&ItemAnimatorExtension::_animator>();
}

void ItemAnimatorExtension::SetHidden(bool isHidden) const {
    _animator->SetBool(HIDDEN, isHidden);
}

void ItemAnimatorExtension::PlayCollected() const {
    // Nothing is triggered while the item's node is inactive.
    if (Owner().IsActive()) _animator->SetTrigger(COLLECT);
}

void ItemIsDuplicateExtension::Describe(engine::Descriptor<ItemIsDuplicateExtension>& d) {
    d.RequiredFields<&ItemIsDuplicateExtension::_duplicateSwitch>();
}

void ItemIsDuplicateExtension::Setup(const game::model::ItemConfig* item) {
    // A null item turns the mark off, so a reused slot doesn't keep the mark of its last item.
    _duplicateSwitch->SetState(item && item->duplicate);
}

void ItemIsTakenExtension::Describe(engine::Descriptor<ItemIsTakenExtension>& d) {
    d.RequiredFields<&ItemIsTakenExtension::_takenSwitch>();
}

void ItemIsTakenExtension::Setup(const game::model::ItemConfig* item) {
    _takenSwitch->SetState(item && item->isTaken);
}

void ItemQualityExtension::Describe(engine::Descriptor<ItemQualityExtension>& d) {
    d.RequiredFields<&ItemQualityExtension::_qualitySwitch>();
}

void ItemQualityExtension::Setup(const game::model::ItemConfig* item) {
    _qualitySwitch->SetState(QualityOf(item));
}

void ItemIsLegendaryExtension::Describe(engine::Descriptor<ItemIsLegendaryExtension>& d) {
    d.RequiredFields<&ItemIsLegendaryExtension::_switch>();
}

void ItemIsLegendaryExtension::Setup(const game::model::ItemConfig* item) {
    // A skin of quality 3 leaves this off and one of quality 4 turns it on. Items without a skin
    // have quality 0 and stay off.
    _switch->SetState(QualityOf(item) >= LEGENDARY);
}

void ItemIsOwnedExtension::Describe(engine::Descriptor<ItemIsOwnedExtension>& d) {
    d.RequiredFields<&ItemIsOwnedExtension::_ownedSwitch>();
}

void ItemIsOwnedExtension::Setup(const game::model::ItemConfig* item) {
    const auto* const game = GameServices::Gameplay();
    // Shown as not owned while there is no game to ask.
    _ownedSwitch->SetState(game && game->PlayerInventory().HasSkin(SkinIdOf(item)));
}

}  // namespace client
