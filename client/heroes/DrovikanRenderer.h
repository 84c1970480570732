#pragma once

#include "client/heroes/HeroAnimator.h"
#include "client/heroes/LoadedHeroElement.h"
#include "engine/stage/WorldSprite.h"
#include "framework/assets/AssetsAvailableEventData.h"
#include "framework/core/Listens.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// The pictures of a crew member. On some screens, the game's second variant shows crew members instead of
/// heroes.
struct DrovikanRendererData {
    static void Describe(engine::Descriptor<DrovikanRendererData>& d) {
        d.RequiredFields<&DrovikanRendererData::generalView, &DrovikanRendererData::battleMiniature>();
    }

    engine::SpritePtr generalView;
    engine::SpritePtr battleMiniature;
};

/// Shows one of a crew member's two pictures. The `RenderContext` selects it.
class DrovikanRendererInstance final : public engine::Component {
public:
    enum class RenderContext { GeneralView = 0, BattleMiniature = 1 };

    static void Describe(engine::Descriptor<DrovikanRendererInstance>& d);

    void Setup(const DrovikanRendererData& data, RenderContext context);
    void Attack(bool attack);
    void GetHit(bool getHit);

private:
    bool CanAnimate() const;

    /// The state is the `RenderContext`.
    engine::Ref<framework::MultiSwitch> _contextSwitch;
    engine::Ref<HeroAnimator> _heroAnimator;
    engine::Ref<engine::WorldSprite> _generalViewImage;
    engine::Ref<engine::WorldSprite> _battleImage;
};

/// Shows the crew member that matches a player's look. Does nothing in the game's first variant.
class DrovikanRenderer final : public engine::Component,
                               public framework::Listens<framework::AssetsAvailableEventData> {
public:
    static void Describe(engine::Descriptor<DrovikanRenderer>& d);

    /// The skin colour alone decides which crew member is shown: women get the same ones as men.
    void Setup(const game::model::IPlayerSkin& playerSkin, DrovikanRendererInstance::RenderContext context);

    bool IsLoading() const { return _crewMember.IsLoading(); }
    /// False while the crew member is loading, or if it couldn't be loaded. The previous one then stays
    /// visible.
    bool AllElementsLoadedSuccessfully() const { return !IsLoading() && _crewMember.isSuccessfullyLoaded; }

    void OnEvent(const framework::AssetsAvailableEventData&) override;

private:
    void Awake() override { Listen(this); }
    void OnDestroy() override { StopListening(this); }

    void Load();

    engine::Ref<DrovikanRendererInstance> _instance;
    std::uint64_t _assetId = 0;
    DrovikanRendererInstance::RenderContext _context = DrovikanRendererInstance::RenderContext::GeneralView;
    LoadedHeroElement _crewMember{game::model::SkinGroup::SkinColor};
};

}  // namespace client
