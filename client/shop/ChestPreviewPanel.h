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

/// A chest from outside, the best of what it may hold on the player's own hero, and the ways to open it.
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
    /// Null when the figure wears nothing of the kind out of the chest.
    const game::model::StaticSkin* FindSelected(game::model::SkinGroup group) const;
    std::uint64_t GetSkinId(game::model::SkinGroup group) const;
    HeroRenderer::Mount GetMount() const;

    engine::Ref<framework::TextSetter> _priceX1;
    /// What ten single ones would cost.
    engine::Ref<framework::TextSetter> _normalPriceX10;
    engine::Ref<framework::TextSetter> _priceX10;
    std::vector<engine::Ref<ChestFeaturedItem>> _featuredItems;
    engine::Ref<HeroRenderer> _heroRenderer;
    engine::Ref<DrovikanRenderer> _drovikanRenderer;
    engine::Ref<AssetImageLoader> _backgroundLoader;
    engine::Ref<AssetImageLoader> _heroBackgroundLoader;
    engine::Ref<AssetImageLoader> _chestBackgroundLoader;
    engine::Ref<AssetImageLoader> _chestKeyLoader;
    engine::Ref<ChestLoader> _chestLoader;
    /// On when the player has the keys for one, and for ten.
    engine::Ref<framework::MultiSwitch> _forFreeSwitch;
    engine::Ref<framework::MultiSwitch> _forFreeX10Switch;
    engine::Ref<framework::TextSetter> _freeChestsCount;
    /// On when keys open this chest.
    engine::Ref<framework::MultiSwitch> _freeChestsCountSwitch;
    engine::Ref<framework::GenericTimerBehaviour> _endsInTimer;

    /// 0 for none.
    std::int64_t _chestId = 0;
    /// For one and for ten, as they are shown.
    std::vector<std::int64_t> _prices;
    /// Chests opened so far: the player may be at the next one when an answer turns out to be empty.
    int _openings = 0;
    /// As the player looked when the panel was opened.
    HeroRenderer::Skin _playerSkin;
    std::vector<std::shared_ptr<const game::model::StaticSkin>> _selectedSkins;
    engine::RoutineHandle _updatingHero;
};

}  // namespace client
