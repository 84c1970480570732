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

/// The figure of one gender, dressed part by part in what a look names. Parts that have to be loaded first
/// take the place of the former ones when they are there.
class HeroRendererInstance final : public engine::Component {
public:
    using Skin = std::shared_ptr<const game::model::IPlayerSkin>;
    using Mount = std::shared_ptr<const game::model::IPlayerMount>;

    static void Describe(engine::Descriptor<HeroRendererInstance>& d);

    /// Dresses the figure two frames later, so that many who come at once share the work, and only while it
    /// is shown. Changes nothing where the look is the same.
    void Setup(Skin skin, Mount mount, std::int64_t playerId);
    /// Drops what it was about to do, and shows what there is.
    void Clear();

    void SetupEmotion(AvatarEmotion emotion);
    void Run(bool run);
    void Attack(bool attack);
    void GetHit(bool getHit);

    /// Until the look is complete.
    bool IsHidden() const { return _rendering->State() == 0; }
    /// Hidden, or still growing.
    bool IsAppearing() const { return IsHidden() || _growth.IsPlaying(); }
    bool IsLoading() const;
    bool ElementsLoadedSuccessfully() const;
    engine::Animator* Animator() const { return _heroAnimator->Animator(); }
    void EnableRendering(bool enable) { _heroAnimator->Owner().SetActive(enable); }

    /// Whether the figure hides until a new look is complete. Otherwise its parts change one by one, except
    /// for the first look, before which the figure is nobody.
    bool disableRenderingOnSetup = true;
    /// Whether a figure that was hidden grows instead of popping up.
    bool growsOnAppearance = true;

private:
    using StaticSkinPtr = std::shared_ptr<const game::model::StaticSkin>;
    using Sprites = std::vector<engine::Ref<engine::WorldSprite>>;

    void OnEnable() override { SetupEmotion(_emotion); }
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
    /// A warning if the server wants to hear of it.
    void Log(std::string_view message, std::span<const std::string> infos = {}) const;

    /// Null where changes are silent.
    HeroLookChangedSounds* Sounds() const;
    /// 0 for none.
    std::uint64_t AssetOf(const StaticSkinPtr& item) const;
    std::array<const LoadedHeroElement*, 8> Elements() const;

    engine::Ref<HeroAnimator> _heroAnimator;
    engine::Ref<engine::Figure> _skinner;
    /// Beside the skinner: what is to be done once that shows.
    engine::Ref<ExecuteOnEnable> _skinnerExecutable;
    Sprites _skinRenderers;
    Sprites _hairRenderers;
    Sprites _faceAddRenderers;
    engine::Ref<engine::Node> _weaponSlot;
    engine::Ref<engine::Node> _backArmorSlot;
    engine::Ref<engine::Node> _mountSlot;
    /// Whether parts that have animators of their own move.
    bool _keepAnimating = true;
    std::shared_ptr<const HeroLookSettings> _settings;
    /// 1 shows the figure.
    engine::Ref<framework::MultiSwitch> _rendering;
    /// 1 shows the ears.
    engine::Ref<framework::MultiSwitch> _earsSwitch;
    game::model::PlayerGender _gender = game::model::PlayerGender::Male;

    std::int64_t _playerId = 0;
    AvatarEmotion _emotion = AvatarEmotion::Normal;
    /// What the last set-up was for: the looks, then the mount.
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
