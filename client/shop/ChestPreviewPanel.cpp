/*
 * Shows one chest with its prices, pictures, keys and end time, beside a hero who wears the
 * selected featured items, and sends the request to open it. The panel keeps the chest's id, 0 for
 * none, and looks the chest up again when it needs it, because the lists can change while the
 * panel is open. The selection in `_selectedSkins` decides the hero's look, and the player's own
 * skin fills the groups without a selected item. Opening checks the current data first, then
 * brings up the opening panel, and gives up if a successful answer brings no new result.
 */
#include "client/shop/ChestPreviewPanel.h"

#include <algorithm>

#include "client/core/PanelsManager.h"
#include "client/core/PeopleLookup.h"
#include "client/heroes/HeroLooks.h"
#include "client/heroes/PredefinedSkin.h"
#include "client/notices/ErrorNotifier.h"
#include "client/rewards/FindSkin.h"
#include "client/shop/ChestKeys.h"
#include "client/shop/FindChest.h"
#include "engine/canvas/Button.h"
#include "framework/core/Bind.h"
#include "framework/core/Logger.h"
#include "framework/core/StringUtils.h"
#include "game/actions/Gameplay.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "game/rules/PlayerChests.h"

namespace client {

using namespace game::model;

namespace {

constexpr int MANY = 10;

/// Returns null if the chest isn't available to the player at the moment.
std::shared_ptr<const SeasonChest> FindSeasonChest(std::int64_t id) {
    const auto* const game = GameServices::Gameplay();
    if (!game) return nullptr;
    const auto chests = game->PlayerChests().Get();
    const auto found = std::ranges::find(chests, id, [](const auto& chest) { return ValueOf(chest->id); });
    return found == chests.end() ? nullptr : *found;
}

/// Closes the opening panel and shows an alert. Called if a chest's contents don't arrive, as the server
/// doesn't send them again.
engine::Routine GiveUpOpening() {
    ErrorNotifier::ShowAlert("I_CHEST_ANSWER_LOST");
    // The opening panel may still be loading and couldn't be found and closed yet. The wait also
    // ends if the panels manager is gone.
    co_await engine::Until([] {
        const auto* const panels = GameServices::GetService<PanelsManager>();
        return !panels || !panels->IsLoadingPanel();
    });
    if (auto* const opening = PanelsManager::GetShowedPanel<GamePanel>(PanelType::ChestOpeningPanel))
        opening->Close();
}

/// Returns null if no key is in the player's inventory. A key that has been used up may still be there.
std::shared_ptr<const StaticSkin> FindChestKey() {
    const auto* const owned = GameServices::Data(&Root::skinsInventory);
    if (!owned) return nullptr;
    for (const auto& [key, skin] : owned->Value())
        if (const auto known = FindSkin(skin->id); known && ValueOf(known->group) == SkinGroup::ChestKey)
            return known;
    return nullptr;
}

/// Returns a number that grows with each result that contains something to show. 0 if the latest result is
/// empty.
std::int32_t ResultNumber() {
    const auto* const result = GameServices::Data(&Root::chestResult);
    const auto isNothing = [](const auto& reward) { return reward->Get().empty(); };
    // A result without any entries counts as empty too, as `all_of` is true for an empty range.
    return !result || std::ranges::all_of(result->Value(), isNothing) ? 0 : result->UpdateNumber();
}

/// `chest` may be null.
std::vector<std::uint64_t> FeaturedItemsOf(const StaticChest* chest) {
    return chest && chest->featuredItems ? chest->featuredItems->Value() : std::vector<std::uint64_t>();
}

// Used both to remember the prices shown and to check them before a purchase, so that the two
// lists have the same order and can be compared directly.
std::vector<std::int64_t> PricesOf(const StaticChest& chest) {
    return {ValueOf(chest.price), ValueOf(chest.priceX10)};
}

HeroRenderer::Skin FindMyLook() {
    auto* const looks = GameServices::GetService<HeroLooks>();
    return looks ? looks->GetSkin(MyId()) : nullptr;
}

}  // namespace

void ChestPreviewPanel::Describe(engine::Descriptor<ChestPreviewPanel>& d) {
    using Panel = ChestPreviewPanel;
    d.Base<GamePanel>();
    d.RequiredFields<&Panel::_priceX1, &Panel::_normalPriceX10, &Panel::_priceX10, &Panel::_featuredItems,
                     &Panel::_heroRenderer, &Panel::_backgroundLoader, &Panel::_heroBackgroundLoader,
                     &Panel::_chestBackgroundLoader, &Panel::_chestKeyLoader, &Panel::_buttonKeyLoaders,
                     &Panel::_chestLoader, &Panel::_forFreeSwitch, &Panel::_forFreeX10Switch,
                     &Panel::_freeChestsCount, &Panel::_freeChestsCountSwitch, &Panel::_endsInTimer>();
    d.Fields<&Panel::_drovikanRenderer>();
    d.Methods<&Panel::OnClickX1, &Panel::OnClickX10, &Panel::OnClickFree, &Panel::OnClickFreeX10,
              &Panel::ShowRewardsPreview>();
}

void ChestPreviewPanel::OnEvent(const Season&) {
    // Update the end time if the chest is still available. Otherwise close the panel.
    if (const auto chest = FindSeasonChest(_chestId)) return ShowEnd(ValueOf(chest->endTimestamp));
    StartRoutine(CloseWhenOnTop());
}

void ChestPreviewPanel::OnEvent(const StaticChests&) {
    // If the chest isn't in the new list, the prices already shown stay as they are.
    if (const StaticChestPtr chest = FindChest(_chestId)) ShowPrices(chest.get());
}

void ChestPreviewPanel::Setup(const ChestPreviewPanelConfig& config) {
    // The id ends up as 0 if the config has no chest or the static list doesn't know it. The
    // lookups by id below depend on this line coming first.
    const StaticChestPtr chest = config.chest ? FindChest(ValueOf(config.chest->id)) : nullptr;
    _chestId = chest ? ValueOf(chest->id) : 0;
    const HeroRenderer::Skin look = FindMyLook();
    _playerSkin = look ? std::make_shared<PredefinedPlayerSkin>(*look) : nullptr;
    ShowPrices(chest.get());
    ShowPictures(chest);
    RefreshForFreeState();
    // Needs `_chestId`, and must come before `UpdateHero`, which reads the selection. It matches
    // `ShowFeaturedItems`, which sets up each item as selected.
    SelectAll();
    UpdateHero();
    ShowFeaturedItems(chest.get());
    ShowEnd(config.chest ? ValueOf(config.chest->endTimestamp) : 0);
}

void ChestPreviewPanel::OnDisable() {
    StopListening(this);
    SelectAll();
}

void ChestPreviewPanel::ShowPrices(const StaticChest* chest) {
    // Gives an empty text without a chest. With a price of 50 and a `priceX10` of 450, the three
    // texts below stand for 50, 500 and 450, so the player can compare the normal price of ten
    // with the reduced one.
    const auto price = [chest](auto leaf, int times) {
        return chest ? framework::StringUtils::FormatLongNumber(ValueOf(chest->*leaf) * times) : "";
    };
    _priceX1->SetText(price(&StaticChest::price, 1));
    _normalPriceX10->SetText(price(&StaticChest::price, MANY));
    _priceX10->SetText(price(&StaticChest::priceX10, 1));
    // Remembers what the player has been shown. `OpenChest` refuses to spend gems while this
    // differs from the current prices.
    _prices = chest ? PricesOf(*chest) : std::vector<std::int64_t>();
    engine::Button::SetDecision(Owner(), _prices);
}

void ChestPreviewPanel::ShowPictures(const StaticChestPtr& chest) {
    const std::uint64_t ground = chest ? ValueOf(chest->background2Id) : 0;
    _backgroundLoader->Setup(ground);
    _heroBackgroundLoader->Setup(ground);
    _chestBackgroundLoader->Setup(chest ? ValueOf(chest->backgroundId) : 0);
    _chestLoader->LoadBundleAsync(chest);
}

void ChestPreviewPanel::ShowFeaturedItems(const StaticChest* chest) {
    const auto ids = FeaturedItemsOf(chest);
    const auto onSelected = [this](ChestFeaturedItem& item) { OnItemSelected(item); };
    // Counts the ids used so far, and moves on only for slots that exist. Slots left over get null
    // and hide themselves: with 3 slots and 2 ids, the third is hidden.
    std::size_t next = 0;
    for (const auto& item : _featuredItems)
        if (item) item->Setup(next < ids.size() ? FindSkin(ids[next++]) : nullptr, true, onSelected);
}

void ChestPreviewPanel::ShowEnd(std::int64_t end) {
    // An end of 0, as passed when there is no chest, means that there is nothing to count down to.
    if (end <= 0) return _endsInTimer->StopAndHideTimer();
    const auto onEnd = [this] { StartRoutine(CloseWhenOnTop()); };
    // Count down to the end of the chest's last second, in which it can still be opened.
    _endsInTimer->SetTimer(GameServices::GetCurrentTimestamp, end + 1, framework::Bind(this, onEnd));
}

engine::Routine ChestPreviewPanel::CloseWhenOnTop() {
    // Wait, as the panel on top may be showing how this chest is opened.
    co_await engine::Until([this] { return !PanelsManager::IsCovered(Type()); });
    // Don't close the panel if it shows another chest by now.
    if (!FindSeasonChest(_chestId)) Close();
}

void ChestPreviewPanel::RefreshForFreeState() {
    const auto chest = FindSeasonChest(_chestId);
    const std::int64_t keys = ChestKeys();
    const bool isForKeys = chest && chest->CanBeOpenedForKeys();
    _freeChestsCountSwitch->SetState(isForKeys);
    // With 3 keys only the switch for a single chest is on, and with 10 both are. If the chest
    // can't be opened for keys, both stay off however many keys there are.
    _forFreeSwitch->SetState(isForKeys && keys >= 1);
    _forFreeX10Switch->SetState(isForKeys && keys >= MANY);
    const auto* const me = GameServices::Data(&Root::player);
    // Without a key in the inventory there is no skin to take the icon from, so the loaders keep
    // what they had.
    if (const auto key = FindChestKey()) {
        const std::uint64_t icon = key->GetIconAsset(me ? me->Gender() : PlayerGender::Male);
        _chestKeyLoader->Setup(icon);
        for (const auto& loader : _buttonKeyLoaders) loader->Setup(icon);
    }
    _freeChestsCount->SetText(keys);
}

void ChestPreviewPanel::ShowRewardsPreview() {
    if (const StaticChestPtr chest = FindChest(_chestId))
        return PanelsManager::Show(PanelType::ChestRewardsPreview, ChestRewardsPreviewConfig{chest});
    if (auto* const log = framework::Services::Log())
        log->Warning("chest not set", this, {framework::SafeFormat("chest id: {0}", _chestId)});
}

void ChestPreviewPanel::OpenChest(std::int32_t amount, bool usingKey) {
    const StaticChestPtr chest = _chestId != 0 ? FindChest(_chestId) : nullptr;
    auto* const game = GameServices::Gameplay();
    if (!chest || !game) return;
    if (usingKey) {
        const auto seasonChest = FindSeasonChest(_chestId);
        if (seasonChest && !seasonChest->CanBeOpenedForKeys()) return;
        if (ChestKeys() < amount) return ErrorNotifier::ShowAlert("I_NOT_ENOUGH_CHEST_KEYS");
    } else {
        // Changed prices reach the panel a frame late. Show them now instead of opening the chest.
        if (PricesOf(*chest) != _prices) return ShowPrices(chest.get());
        // Any amount other than 1 is charged at the price for ten.
        const std::int64_t price = ValueOf(amount == 1 ? chest->price : chest->priceX10);
        if (GameServices::Data(&Root::player, &Player::gems) < price)
            return ErrorNotifier::ShowAlert("I_NOT_ENOUGH_GEMS");
    }
    // The opening panel is requested before the action is sent, so that it can show the chest
    // while the answer is awaited.
    PanelsManager::ShowWhenReady(PanelType::ChestOpeningPanel,
                                 framework::MakeConfig(ChestOpeningPanelConfig{chest}));
    const auto onLost = [] {
        // Run by the service's coroutine runner instead of this panel, so that the routine doesn't
        // depend on the panel staying open.
        if (auto* const runner = GameServices::CoroutineRunner()) runner->Run(GiveUpOpening());
    };
    // Both numbers are captured before the request is sent. If `before` is 7, a new result with
    // number 8 is fine, while 7 (nothing new) or 0 (an empty result) counts as lost. A later
    // opening increases `_openings`, so the check of an earlier one no longer applies.
    const auto finish = [this, onLost, opening = ++_openings, before = ResultNumber()](bool success) {
        if (success && opening == _openings && ResultNumber() <= before) onLost();
    };
    game->shopActions.OpenChest(_chestId, amount, usingKey,
                                game->Await(framework::Bind(this, finish), onLost));
}

void ChestPreviewPanel::SelectAll() {
    _selectedSkins = FeaturedItemsOf(FindChest(_chestId).get());
}

void ChestPreviewPanel::OnItemSelected(ChestFeaturedItem& item) {
    const std::uint64_t id = item.SkinId();
    // Ignores an item whose skin isn't known, as it couldn't be shown on the hero.
    if (!FindSkin(id)) return;
    // Erasing tells whether the item was selected. From 5 and 8, a tap on 8 removes one entry and
    // leaves 5. The next tap on 8 removes nothing, so it is added again.
    const bool isSelected = std::erase(_selectedSkins, id) == 0;
    if (isSelected) _selectedSkins.push_back(id);
    item.ChangeSelectedState(isSelected);
    // Replaces an update that is still waiting, so that several quick taps lead to a single one.
    StopRoutine(_updatingHero);
    _updatingHero = StartRoutine(UpdateHeroWhenLoaded());
}

engine::Routine ChestPreviewPanel::UpdateHeroWhenLoaded() {
    while (_heroRenderer->IsLoading()) co_await engine::NextFrame();
    // Reads the selection only now, so taps made during the wait are included.
    UpdateHero();
}

void ChestPreviewPanel::UpdateHero() {
    IPlayerSkin::RawData look{};
    // The groups of the parts are numbered from 1 and the array from 0, so group 1 goes to index
    // 0. The entry after the last part holds the gender.
    for (std::size_t i = 0; i < IPlayerSkin::PART_COUNT; ++i)
        look[i] = GetSkinId(static_cast<SkinGroup>(i + 1));
    const HeroRenderer::Skin mine = FindMyLook();
    look[IPlayerSkin::PART_COUNT] = static_cast<std::uint64_t>(mine ? mine->GetGender() : PlayerGender::Male);
    const auto skin = std::make_shared<PredefinedPlayerSkin>(look);
    _heroRenderer->Setup(skin, GetMount(), 0);
    // This renderer is optional, unlike those in the required fields, so it may be null.
    if (_drovikanRenderer)
        _drovikanRenderer->Setup(*skin, DrovikanRendererInstance::RenderContext::GeneralView);
}

std::uint64_t ChestPreviewPanel::FindSelected(SkinGroup group) const {
    const auto isOfGroup = [group](std::uint64_t id) {
        const auto skin = FindSkin(id);
        return skin && ValueOf(skin->group) == group;
    };
    // The first match wins if several selected items belong to the same group. An item that is
    // taken off and put on again moves to the end, behind the others of its group.
    const auto found = std::ranges::find_if(_selectedSkins, isOfGroup);
    return found == _selectedSkins.end() ? 0 : *found;
}

std::uint64_t ChestPreviewPanel::GetSkinId(SkinGroup group) const {
    // 0 means that nothing is selected in this group, so the player's own item is used, or 0 if
    // there is no own skin either.
    if (const std::uint64_t selected = FindSelected(group)) return selected;
    return _playerSkin ? _playerSkin->GetSkinId(group) : 0;
}

HeroRenderer::Mount ChestPreviewPanel::GetMount() const {
    // A selected mount takes precedence over the player's own. If there is neither, the result is
    // null.
    if (const std::uint64_t selected = FindSelected(SkinGroup::Mount))
        return std::make_shared<PredefinedPlayerMount>(selected, std::int64_t{-1});
    auto* const looks = GameServices::GetService<HeroLooks>();
    const auto own = looks ? looks->GetMount(MyId(), GameServices::GetCurrentTimestamp()) : nullptr;
    return own ? std::make_shared<PredefinedPlayerMount>(own.get()) : nullptr;
}

}  // namespace client
