#pragma once

#include "client/assets/AssetImageLoader.h"
#include "client/core/GamePanel.h"
#include "client/core/ShopPanelConfigs.h"
#include "client/heroes/DrovikanRenderer.h"
#include "client/heroes/HeroRenderer.h"
#include "client/shop/ChestFeaturedItem.h"
#include "client/shop/ChestLoaders.h"
#include "framework/ui/GenericTimerBehaviour.h"
#include "game/model/Chests.h"
#include "game/model/Season.h"

namespace client {

/// A chest before it is opened: the best items that it may contain, worn by the player's own hero, and the
/// buttons that open it.
class ChestPreviewPanel final
    : public PanelWith<ChestPreviewPanelConfig>,
      public framework::Listens<game::model::Season, game::model::SkinsInventory, game::model::StaticChests> {
public:
    static void Describe(engine::Descriptor<ChestPreviewPanel>& d);

    PanelType Type() const override { return PanelType::ChestPreviewPanel; }

    void OnClickX1() { OpenChest(1, false); }
    void OnClickX10() { OpenChest(10, false); }
    void OnClickFree() { OpenChest(1, true); }
    void OnClickFreeX10() { OpenChest(10, true); }
    void ShowRewardsPreview();

    void OnEvent(const game::model::Season&) override;
    void OnEvent(const game::model::SkinsInventory&) override { RefreshForFreeState(); }
    void OnEvent(const game::model::StaticChests&) override;

private:
    void Setup(const ChestPreviewPanelConfig& config) override;
    void OnEnable() override { Listen(this); }
    void OnDisable() override;

    void ShowPrices(const game::model::StaticChest* chest);
    void ShowPictures(const StaticChestPtr& chest);
    void ShowFeaturedItems(const game::model::StaticChest* chest);
    void ShowEnd(std::int64_t end);
    engine::Routine CloseWhenOnTop();

    void RefreshForFreeState();
    void OpenChest(std::int32_t amount, bool usingKey);

    void SelectAll();
    void OnItemSelected(ChestFeaturedItem& item);
    engine::Routine UpdateHeroWhenLoaded();
    void UpdateHero();
    /// Returns the id of the chest's item of this group that the hero is wearing, or 0.
    std::uint64_t FindSelected(game::model::SkinGroup group) const;
    std::uint64_t GetSkinId(game::model::SkinGroup group) const;
    HeroRenderer::Mount GetMount() const;

    engine::Ref<framework::TextSetter> _priceX1;
    /// The price of ten chests that are bought one by one.
    engine::Ref<framework::TextSetter> _normalPriceX10;
    engine::Ref<framework::TextSetter> _priceX10;
    std::vector<engine::Ref<ChestFeaturedItem>> _featuredItems;
    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<DrovikanRenderer> _drovikanRenderer;
    engine::Ref<AssetImageLoader> _backgroundLoader;
    engine::Ref<AssetImageLoader> _heroBackgroundLoader;
    engine::Ref<AssetImageLoader> _chestBackgroundLoader;
    engine::Ref<AssetImageLoader> _chestKeyLoader;
    /// The pictures of the key on the buttons that open chests with keys.
    std::vector<engine::Ref<AssetImageLoader>> _buttonKeyLoaders;
    engine::Ref<ChestLoader> _chestLoader;
    /// On if the player can open one chest with keys, and if they can open ten.
    engine::Ref<framework::MultiSwitch> _forFreeSwitch;
    engine::Ref<framework::MultiSwitch> _forFreeX10Switch;
    engine::Ref<framework::TextSetter> _freeChestsCount;
    /// On if this chest can be opened with keys.
    engine::Ref<framework::MultiSwitch> _freeChestsCountSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _endsInTimer;

    /// 0 if there is no chest.
    std::int64_t _chestId = 0;
    /// The prices on the buttons, for one chest and for ten.
    std::vector<std::int64_t> _prices;
    /// Counts the player's requests to open chests. An empty response is ignored if the next request has
    /// already been sent.
    int _openings = 0;
    /// The player's look when the panel was opened.
    HeroRenderer::Skin _playerSkin;
    /// The ids of the chest's items that the hero is wearing.
    std::vector<std::uint64_t> _selectedSkins;
    engine::RoutineHandle _updatingHero;
};

}  // namespace client
