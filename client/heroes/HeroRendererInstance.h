#pragma once

#include "client/heroes/AvatarEmotion.h"
#include "client/heroes/HeroAnimator.h"
#include "client/heroes/HeroLookChangedSounds.h"
#include "client/heroes/HeroLookSettings.h"
#include "client/heroes/LoadedHeroElement.h"
#include "client/visual/ExecuteOnEnable.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/stage/Figure.h"
#include "engine/stage/WorldSprite.h"
#include "framework/assets/AssetsLoader.h"
#include "framework/ui/MultiSwitch.h"

namespace client {

/// The figure of one gender, dressed in the parts of a look. An old part stays in place until the new one has
/// loaded, but the whole figure may be hidden meanwhile (see `disableRenderingOnSetup`).
class HeroRendererInstance final : public engine::Component {
public:
    using Skin = std::shared_ptr<const game::model::IPlayerSkin>;
    using Mount = std::shared_ptr<const game::model::IPlayerMount>;

    static void Describe(engine::Descriptor<HeroRendererInstance>& d);

    /// Applies the look two frames later, so that several calls in a row change the figure only once. If the
    /// figure is inactive, waits until it's shown. If the look is the same, only loads missing parts.
    void Setup(Skin skin, Mount mount, std::int64_t playerId);
    /// Cancels a look that hasn't been applied yet, and shows the figure as it is. Parts that are already
    /// loading still change.
    void Clear();

    void SetupEmotion(AvatarEmotion emotion) { _heroAnimator->SetupEmotion(emotion); }
    void Run(bool run);
    void Attack(bool attack);
    void GetHit(bool getHit);

    /// Whether the figure is hidden because its look isn't complete yet.
    bool IsHidden() const { return _rendering->State() == 0; }
    /// Whether the figure is hidden or still growing.
    bool IsAppearing() const { return IsHidden() || _growth.IsPlaying(); }
    bool IsLoading() const;
    bool ElementsLoadedSuccessfully() const;
    engine::Animator* Animator() const { return _heroAnimator->Animator(); }
    void EnableRendering(bool enable) { _heroAnimator->Owner().SetActive(enable); }

    /// Whether the figure is hidden until a new look is complete. Otherwise its parts change one by one,
    /// except for the first look, for which the figure is always hidden.
    bool disableRenderingOnSetup = true;
    /// Whether a hidden figure grows when it appears. Otherwise it appears at full size.
    bool growsOnAppearance = true;

private:
    using StaticSkinPtr = std::shared_ptr<const game::model::StaticSkin>;
    using Sprites = std::vector<engine::Ref<engine::WorldSprite>>;

    void Update() override;

    bool CanAnimate() const;
    void DropPending();
    void Hide();
    void Appear();

    bool IsChangeRequired(const game::model::IPlayerSkin* skin, const game::model::IPlayerMount* mount) const;
    void ChangeLook(const game::model::IPlayerSkin& skin, const game::model::IPlayerMount* mount);
    void LoadHair(const StaticSkinPtr& item);
    void LoadFaceAdd(const StaticSkinPtr& item);
    void LoadMount(const game::model::IPlayerMount* mount);
    void LoadSkinColor(const StaticSkinPtr& item, std::uint64_t id);

    void LoadSpriteLibrary(LoadedHeroElement& element, const StaticSkinPtr& item,
                           const engine::SpriteLibraryPtr& usual, std::function<void()> onLoaded = {});
    void ShowSpriteLibrary(LoadedHeroElement& element, const StaticSkinPtr& item,
                           const engine::SpriteLibraryPtr& usual, const framework::AssetHandle& handle);
    void LoadSkinObject(LoadedHeroElement& element, const StaticSkinPtr& item,
                        const engine::TemplatePtr& usual, engine::Node* slot,
                        std::function<void()> onLoaded = {});
    void ShowSkinObject(LoadedHeroElement& element, const StaticSkinPtr& item,
                        const engine::TemplatePtr& usual, engine::Node& slot,
                        const framework::AssetHandle& handle);
    void LoadDefaultSkinObject(LoadedHeroElement& element, const engine::TemplatePtr& usual,
                               engine::Node* slot);

    bool IsOfWrongGroup(const LoadedHeroElement& element, const StaticSkinPtr& item) const;
    void LogFailure(std::string_view message, const LoadedHeroElement& element,
                    const framework::AssetHandle& handle) const;
    /// Logs a warning if the server has asked for it (`cosmeticsLogging`), otherwise an info.
    void Log(std::string_view message, std::span<const std::string> infos = {}) const;

    /// Null for figures whose changes make no sound.
    HeroLookChangedSounds* Sounds() const;
    /// Returns the item's asset for the figure's gender, or 0 without an item.
    std::uint64_t AssetOf(const StaticSkinPtr& item) const;
    std::array<const LoadedHeroElement*, 8> Elements() const;

    engine::Ref<HeroAnimator> _heroAnimator;
    engine::Ref<engine::Figure> _skinner;
    /// On the same node as `_skinner`. Repeats a `Setup` that was called while that node was inactive, once
    /// it's active.
    engine::Ref<ExecuteOnEnable> _skinnerExecutable;
    Sprites _skinRenderers;
    Sprites _hairRenderers;
    Sprites _faceAddRenderers;
    engine::Ref<engine::Node> _weaponSlot;
    engine::Ref<engine::Node> _backArmorSlot;
    engine::Ref<engine::Node> _mountSlot;
    /// Whether the animators of loaded objects, such as weapons and mounts, are enabled.
    bool _keepAnimating = true;
    std::shared_ptr<const HeroLookSettings> _settings;
    /// 1 shows the figure, 0 hides it.
    engine::Ref<framework::MultiSwitch> _rendering;
    /// 1 shows the ears.
    engine::Ref<framework::MultiSwitch> _earsSwitch;
    game::model::PlayerGender _gender = game::model::PlayerGender::Male;

    std::int64_t _playerId = 0;
    /// The skin and the mount's id of the last `Setup` that had something to change.
    std::optional<std::pair<game::model::IPlayerSkin::RawData, std::uint64_t>> _wanted;
    bool _startedLoading = false;
    bool _hasLook = false;
    engine::RoutineHandle _lookChange;
    engine::Tween _growth;

    LoadedHeroElement _armor{game::model::SkinGroup::Armor};
    LoadedHeroElement _backArmor{game::model::SkinGroup::ExtraSkin};
    LoadedHeroElement _hair{game::model::SkinGroup::Hair};
    LoadedHeroElement _eyes{game::model::SkinGroup::Eyes};
    LoadedHeroElement _faceAdd{game::model::SkinGroup::FaceAdd};
    LoadedHeroElement _weapon{game::model::SkinGroup::Weapon};
    LoadedHeroElement _mount{game::model::SkinGroup::Mount};
    LoadedHeroElement _skinColor{game::model::SkinGroup::SkinColor};
};

}  // namespace client
