/*
 * Runs the hero's editor on a working copy of the look, `_playerSkin`, and on two mounts, the
 * ridden one and the selected one. A tap on a slot changes one of these and calls `Show`, which
 * first passes the state on to the player's data and the views, and then rebuilds the slots. Tabs
 * and events come in through `UpdateSelected`. `OnEnable` has to load the mounts and the look
 * before the first update, and `OnDisable` sends the look to the server. An empty look means that
 * the player's data isn't known yet.
 */
#include "client/wardrobe/HeroEditPanel.h"

#include <algorithm>
#include <random>

#include "client/core/GameServices.h"
#include "client/core/IFirstTutorial.h"
#include "client/heroes/PredefinedSkin.h"
#include "engine/canvas/Layout.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/PlayerInventory.h"

namespace client {

using namespace game::model;

namespace {

// The groups whose choice is kept as an id in the look. `SkinGroup::Mount` isn't among them,
// because mounts are kept in `_storedMount` and `_selectedMount`.
constexpr SkinGroup PARTS[] = {SkinGroup::SkinColor, SkinGroup::Hair,  SkinGroup::FaceAdd,
                               SkinGroup::Eyes,      SkinGroup::Armor, SkinGroup::Weapon};
// The raw data holds the gender right behind the ids of the parts, so its index equals their
// count.
constexpr std::size_t GENDER = IPlayerSkin::PART_COUNT;

Player* Me() {
    return GameServices::Writable(&Root::player);
}

// The panel listens to the player's data itself, so this can lead back to its own `OnEvent`. Bring
// the player's skin in line with `_playerSkin` before the call.
void RefreshAllViews() {
    if (Me()) RaiseEvent(GameServices::Data()->player);
}

// Sets the mount that takes precedence over the ridden one in `UpdateLook`. Null ends the tryout.
void TryOut(const HeroRenderer::Mount& mount) {
    if (Me()) Me()->forcedMount = std::const_pointer_cast<IPlayerMount>(mount);
}

std::uint64_t IdOf(const HeroRenderer::Mount& mount) {
    return mount ? mount->Id() : 0;
}

bool IsPart(SkinGroup group) {
    return std::ranges::find(PARTS, group) != std::end(PARTS);
}

// The ids start at index 0 but the groups at 1: a group with the value 3 is stored at index 2. A
// value of 0 would wrap around to a huge index, so pass only groups from `PARTS`.
void Put(PlayerSkin& skin, SkinGroup part, std::uint64_t id) {
    IPlayerSkin::RawData values = skin.GetRawData();
    values[static_cast<std::size_t>(part) - 1] = id;
    skin.Load(values);
}

void PutGender(PlayerSkin& skin, PlayerGender gender) {
    IPlayerSkin::RawData values = skin.GetRawData();
    values[GENDER] = static_cast<std::uint64_t>(gender);
    skin.Load(values);
}

bool IsHiddenInTutorial(const std::shared_ptr<StaticSkin>& item) {
    const auto* const tutorial = GameServices::GetService<IFirstTutorial>();
    return tutorial && tutorial->IsWonLater(ValueOf(item->id));
}

/// Returns the setting that keeps the hero's last look as a man or as a woman.
auto& StoredLook(game::LocalDataManager& local, PlayerGender gender) {
    return gender == PlayerGender::Male ? local.maleLook : local.femaleLook;
}

// Files the look under the gender that the skin has now, so call this before the gender changes.
void StoreLook(const PlayerSkin& skin) {
    auto* const local = GameServices::LocalData();
    if (!local) return;
    const auto& values = skin.GetRawData();
    StoredLook(*local, skin.GetGender()).Set(game::LocalDataManager::SkinIds(values.begin(), values.end()));
}

// A stored look that is missing or too short is replaced by an empty list, and `FillEmptyParts`
// then has to fill the gaps.
void LoadStoredLook(PlayerSkin& skin, PlayerGender gender) {
    auto* const local = GameServices::LocalData();
    const auto stored = local ? StoredLook(*local, gender).Get() : std::nullopt;
    skin.Load(stored && stored->size() >= IPlayerSkin::RAW_DATA_SIZE ? *stored
                                                                     : game::LocalDataManager::SkinIds());
    // Goes last, because loading replaces the raw values and the gender is one of them.
    PutGender(skin, gender);
}

/// Hides the text if there is no bonus.
void ShowBonus(framework::TextSetter& text, float value) {
    text.SetText(value);
    text.Owner().SetActive(value > 0);
}

}  // namespace

void HeroEditPanel::Describe(engine::Descriptor<HeroEditPanel>& d) {
    using Panel = HeroEditPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_buttons, &Panel::_slots, &Panel::_activateButtonSwitch, &Panel::_attackBonus,
                     &Panel::_giftBonus, &Panel::_xpBonus, &Panel::_duration, &Panel::_isMountSwitch,
                     &Panel::_heroViewAnimation, &Panel::_tapToCloseSwitch, &Panel::_genderSelected,
                     &Panel::_itemsSwitch>();
    // These two aren't required: `UpdateLook` skips a renderer that isn't set.
    d.Fields<&Panel::_heroRenderer, &Panel::_drovikanRenderer>();
    d.Methods<&Panel::SetGender, &Panel::OnClickActivateMount>();
    // The method is overloaded, so the cast has to pick the version that takes a button.
    d.Method<static_cast<void (Panel::*)(const engine::Ref<HeroLookMenuButton>&)>(&Panel::MarkSelected)>(
        "MarkSelected");
}

// Starts with one group, so that the first `UpdateSelected` has items to show. `_playerSkin` is
// created once and later only loaded with new values, which is why the methods use it without a
// null check.
HeroEditPanel::HeroEditPanel()
    : _lastSelected{GameServices::GameName() == GameServices::GameCodeName::TheDrovik ? SkinGroup::SkinColor
                                                                                      : SkinGroup::Armor},
      _playerSkin(std::make_shared<PlayerSkin>()) {}

void HeroEditPanel::OnEvent(const game::model::TutorialStoppedEventData&) {
    ChangeTapToCloseVisible(false);
    // The slots are built again because `IsHiddenInTutorial` may give another answer now.
    UpdateSelected();
}

void HeroEditPanel::OnEvent(const Player& player) {
    const auto look = player.skin ? player.skin->GetRawData() : IPlayerSkin::RawData{};
    // There is nothing to load from an empty look, and an equal one is usually the panel's own
    // change coming back from `RefreshAllViews`.
    if (look == IPlayerSkin::RawData{} || look == _playerSkin->GetRawData()) return;
    // Something else has changed the look. For example, the hero gets back the former look if the server
    // refuses the one that the player chose on the last visit.
    LoadLook();
    UpdateSelected();
}

void HeroEditPanel::OnEnable() {
    Listen(this);
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    // `HeroEditPanelBadge` compares with this time, so from now on it counts only items that
    // arrive later.
    if (auto* const local = GameServices::LocalData()) local->heroEditPanelSeenTs.Set(now);
    // Both mounts start out the same, so nothing is being tried out and there is nothing to
    // activate.
    _selectedMount = _storedMount = RiddenMount();
    LoadLook();
    _activateButtonSwitch->SetState(0);
    UpdateSelected();
}

void HeroEditPanel::OnDisable() {
    StopListening(this);
    // Stop trying out a mount here, too: `GenerateHideTween` isn't called when a restart closes all panels at
    // once.
    TryOut(nullptr);
    // Without this check, closing the panel before the player's data has arrived would send an
    // empty look in place of the real one.
    if (IsLookKnown()) {
        if (Me() && Me()->skin) Me()->skin->Load(_playerSkin->GetRawData());
        if (auto* const game = GameServices::Gameplay())
            game->playerActions.SetPlayerLook(_playerSkin->GetRawData());
    }
    RefreshAllViews();
}

// Ends the tryout before the closing animation is created, so that the views go back to the ridden
// mount without waiting for `OnDisable`.
engine::Tween HeroEditPanel::GenerateHideTween() {
    TryOut(nullptr);
    RefreshAllViews();
    return GamePanel::GenerateHideTween();
}

HeroEditPanel::Mount HeroEditPanel::RiddenMount() {
    const Player* const me = Me();
    // A mount whose time has run out may still be in the player's data, but doesn't count as
    // ridden.
    const bool isRiding = me && me->mount && me->mount->IsActive(GameServices::GetCurrentTimestamp());
    return isRiding ? std::make_shared<PredefinedPlayerMount>(me->mount.get()) : nullptr;
}

// Replaces the working copy, along with choices not yet written to the player's skin, and sets the
// gender switch to match. Without player data the look becomes empty.
void HeroEditPanel::LoadLook() {
    const Player* const me = Me();
    _playerSkin->Load(me && me->skin ? me->skin->GetRawData() : IPlayerSkin::RawData{});
    _genderSelected->SetState(_playerSkin->GetGender());
}

bool HeroEditPanel::IsLookKnown() const {
    return _playerSkin->GetRawData() != IPlayerSkin::RawData{};
}

void HeroEditPanel::MarkSelected(const engine::Ref<HeroLookMenuButton>& button) {
    // A tap on the open tab is ignored. It would otherwise drop the selected slot and scroll the
    // list.
    if (button && button->Element() != _lastSelected) MarkSelected(button->Element());
}

void HeroEditPanel::MarkSelected(const Groups& groups) {
    // An empty selection lets `ShowItems` pick the first slot with the equipped id, and that
    // slot's index is the one to scroll to.
    _selectedItem.reset();
    _lastSelected = groups;
    UpdateSelected();
    // Scroll to the item that the hero wears or rides. This needs the layout of the new slots.
    engine::layout::RebuildNow(_slots->Owner());
    _slots->ScrollTo(_selectedItem ? _selectedItem->index : 0);
}

void HeroEditPanel::UpdateSelected() {
    if (auto* const log = framework::Services::Log(); log && _lastSelected.empty())
        log->Warning("no buttons selections, shouldn't be here", this);
    // Only the first group of the open tab is shown, and each button whose groups contain it is
    // marked.
    const SkinGroup shown = _lastSelected.empty() ? SkinGroup::None : _lastSelected.front();
    for (const auto& button : _buttons)
        button->MarkSelected(std::ranges::find(button->Element(), shown) != button->Element().end());
    Show(shown);
}

void HeroEditPanel::Show(SkinGroup group) {
    // Stop trying out a mount when other items are shown.
    if (group != SkinGroup::Mount) _selectedMount = _storedMount;
    // Has to follow the reset above, because the mount's stats and `AnimateHeroView` read
    // `_selectedMount`.
    UpdateMountUI();
    AnimateHeroView(group);
    ShowItems(group);
}

void HeroEditPanel::ShowItems(SkinGroup group) {
    const Items items = GetItems(group);
    const std::uint64_t equipped = GetEquippedSkin(group);
    const auto* const game = GameServices::Gameplay();
    // New items may have moved the selected one to another index.
    const auto isStillThere = [&items, equipped](const Choice& choice) {
        // The list may have become shorter, so the index is checked before it is used. For
        // example, a choice with index 4 is dropped when only 4 items are left.
        const auto index = static_cast<std::size_t>(choice.index);
        return choice.id == equipped && index < items.size() && ValueOf(items[index]->id) == equipped;
    };
    if (_selectedItem && !isStillThere(*_selectedItem)) _selectedItem.reset();
    std::uint64_t activeId = 0;
    _itemsSwitch->SetState(static_cast<int>(items.size()));
    // `game` is used in here without a check, because `GetItems` returns no items without it and
    // there is then no slot to set up.
    const auto setup = [&](HeroLookElement& slot, int i) {
        const auto& item = items[static_cast<std::size_t>(i)];
        const Choice choice{i, ValueOf(item->id)};
        // If the player has several items of the same kind, only one of them is marked as ridden or worn.
        const bool isActive = choice.id != activeId && game->PlayerInventory().IsMountActive(choice.id);
        // Makes the test above fail for a later item with the same id. With the ids 7, 7, 9 and
        // mount 7 active, only the first slot is marked.
        if (isActive) activeId = choice.id;
        // If no earlier selection is left, the first slot with the equipped id gets it. Say id 7
        // is in slots 2 and 5: slot 2 is selected, and slot 5 isn't, as `Choice` compares the
        // index too.
        if (choice.id == equipped && !_selectedItem) _selectedItem = choice;
        // Copies `choice`, which no longer exists when the player taps the slot.
        const auto onSelected = [this, group, choice] { SelectedElement(group, choice); };
        slot.Setup(item, choice.id == equipped && _selectedItem == choice, framework::Bind(this, onSelected),
                   isActive);
    };
    _slots->RebuildSlots<HeroLookElement>(static_cast<int>(items.size()), setup);
}

HeroEditPanel::Items HeroEditPanel::GetItems(SkinGroup group) const {
    const auto* const game = GameServices::Gameplay();
    if (!game) return {};
    const PlayerGender gender = Me() ? Me()->Gender() : PlayerGender::Male;
    Items items = game->PlayerInventory().GetSkins(group, true, gender);
    std::erase_if(items, IsHiddenInTutorial);
    // Puts the highest quality first and keeps the inventory's order among equals: 1, 3, 2, 3
    // becomes 3, 3, 2, 1 without swapping the two items of quality 3.
    std::ranges::stable_sort(items, std::greater(), [](const auto& item) { return ValueOf(item->quality); });
    return items;
}

std::uint64_t HeroEditPanel::GetEquippedSkin(SkinGroup group) const {
    // The selected mount goes before the ridden one. The result is 0 if there is neither.
    if (group == SkinGroup::Mount) return IdOf(_selectedMount ? _selectedMount : _storedMount);
    return _playerSkin->GetSkinId(group);
}

void HeroEditPanel::SelectedElement(SkinGroup group, const Choice& choice) {
    if (group == SkinGroup::Mount) return SelectedMount(choice);
    if (IsPart(group)) {
        // The player's data may have arrived after the panel was opened.
        if (!IsLookKnown()) LoadLook();
        // A second tap doesn't take a part off, unlike with mounts, where it ends the tryout.
        if (_playerSkin->GetSkinId(group) == choice.id) return;
        // Changes only the working copy. `Show` below passes it on to the player's skin through
        // `UpdateLook`.
        Put(*_playerSkin, group, choice.id);
    }
    _selectedItem = choice;
    Show(group);
}

void HeroEditPanel::SelectedMount(const Choice& choice) {
    // Both the id and the slot must match to end the tryout. With id 7 in slots 2 and 5, a tap on
    // 2 and then on 5 just moves the selection, and another tap on 5 clears it.
    if (IdOf(_selectedMount) == choice.id && _selectedItem == choice) {
        _selectedMount = nullptr;
        _selectedItem.reset();
    } else {
        // Only the ridden mount has an expiry time to pass on.
        const bool isStored = IdOf(_storedMount) == choice.id;
        _selectedMount = std::make_shared<PredefinedPlayerMount>(
            choice.id, isStored ? _storedMount->ExpiredTime() : std::int64_t{-1});
        _selectedItem = choice;
    }
    Show(SkinGroup::Mount);
}

void HeroEditPanel::OnClickActivateMount() {
    if (!_selectedMount) return;
    TryOut(nullptr);
    RefreshAllViews();
    if (auto* const game = GameServices::Gameplay()) game->playerActions.ActivateMount(_selectedMount->Id());
    _activateButtonSwitch->SetState(0);
    // Both mounts are now the same, so `UpdateMountStats` keeps the button off from here on.
    _storedMount = _selectedMount;
}

void HeroEditPanel::RequestRefreshedData() {
    // Read the mount again: it counts as ridden as soon as the player taps the button, but the request may
    // have been lost.
    _storedMount = RiddenMount();
    // If the ridden mount turns out to be another one while the mounts are shown, the ids differ
    // again and the activate button comes back.
    UpdateSelected();
}

void HeroEditPanel::SetGender(bool isMale) {
    const PlayerGender gender = isMale ? PlayerGender::Male : PlayerGender::Female;
    if (!Me() || !Me()->skin || _playerSkin->GetGender() == gender) return;
    _selectedItem.reset();
    PlayerSkin& skin = *Me()->skin;
    // The steps work on the player's own skin, and their order matters: the present look must be
    // stored before the other gender's look overwrites it, and the gaps must be filled before
    // `LoadLook` copies the result to `_playerSkin`.
    StoreLook(skin);
    LoadStoredLook(skin, gender);
    FillEmptyParts(skin);
    LoadLook();
    UpdateSelected();
}

void HeroEditPanel::FillEmptyParts(PlayerSkin& skin) const {
    // Seeded once and shared by later calls.
    static std::minstd_rand random(std::random_device{}());
    for (const SkinGroup part : PARTS) {
        // An id of 0 marks a part that has no item yet. Other parts keep theirs.
        if (skin.GetSkinId(part) != 0) continue;
        const Items items = GetItems(part);
        // With no items, `items.size() - 1` below would wrap around. With 3 items the index is
        // from 0 to 2.
        if (items.empty()) continue;
        const auto index = std::uniform_int_distribution<std::size_t>(0, items.size() - 1)(random);
        Put(skin, part, ValueOf(items[index]->id));
    }
}

void HeroEditPanel::UpdateLook() {
    Player* const me = Me();
    if (!me || !IsLookKnown()) return;
    if (_heroRenderer) _heroRenderer->Setup(_playerSkin, me->forcedMount ? me->forcedMount : _storedMount, 0);
    if (_drovikanRenderer)
        _drovikanRenderer->Setup(*_playerSkin, DrovikanRendererInstance::RenderContext::GeneralView);
    // Must come before the event. Otherwise `OnEvent` would see the old look, take it for a change
    // from elsewhere and load it over the player's choice.
    if (me->skin) me->skin->Load(_playerSkin->GetRawData());
    RefreshAllViews();
}

void HeroEditPanel::UpdateMountUI() {
    // Goes first, because `UpdateLook` reads the forced mount.
    TryOut(_selectedMount);
    UpdateLook();
    UpdateMountStats();
}

void HeroEditPanel::UpdateMountStats() {
    // On only while the selected mount is another one than the ridden one.
    _activateButtonSwitch->SetState(_selectedMount && IdOf(_selectedMount) != IdOf(_storedMount));
    const Mount& shown = _selectedMount ? _selectedMount : _storedMount;
    const bool isMountTab = std::ranges::find(_lastSelected, SkinGroup::Mount) != _lastSelected.end();
    _isMountSwitch->SetState(shown && isMountTab);
    const auto* const skins = GameServices::Data(&Root::staticSkins);
    // Without static data for the mount, all four texts get 0 and are hidden.
    const auto skin = skins ? skins->Get(IdOf(shown)) : nullptr;
    ShowBonus(*_attackBonus, skin ? ValueOf(skin->attackBonus) : 0);
    ShowBonus(*_giftBonus, skin ? ValueOf(skin->giftBonus) : 0);
    ShowBonus(*_xpBonus, skin ? ValueOf(skin->xpBonus) : 0);
    ShowBonus(*_duration, skin ? static_cast<float>(ValueOf(skin->bonusDuration)) : 0);
}

void HeroEditPanel::AnimateHeroView(SkinGroup group) {
    const bool hasMount = _selectedMount || _storedMount;
    switch (group) {
        case SkinGroup::SkinColor:
        case SkinGroup::Hair:
        case SkinGroup::FaceAdd:
        case SkinGroup::Eyes:
            return _heroViewAnimation->ShowFace(hasMount);
        case SkinGroup::Mount:
            // Without a mount there are no stats to show, so the normal view is used.
            if (hasMount) return _heroViewAnimation->ShowMountStats();
            [[fallthrough]];
        default:
            _heroViewAnimation->ShowNormal();
    }
}

}  // namespace client
