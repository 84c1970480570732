/*
 * Dresses one figure in the parts of a look and shows it once they have loaded. `Setup` drops a
 * pending change, checks whether any part differs, hides the figure if necessary and schedules
 * `ChangeLook` a few frames later. That brings each part up to date with the item's asset or a
 * default, and callbacks then dye sprites, choose the animation or inform the sounds. `Update`
 * waits until no part is loading before it reveals a hidden figure. Each part's
 * `LoadedHeroElement` records what is shown, so that a later request can skip it.
 */
#include "client/heroes/HeroRendererInstance.h"

#include "client/core/GameServices.h"
#include "engine/core/ColorText.h"
#include "framework/core/Bind.h"
#include "framework/core/Format.h"
#include "framework/core/Logger.h"
#include "framework/ui/ResourceManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

using framework::AssetHandle;
using framework::AssetsLoader;
using framework::ResourceManager::Instantiate;
using game::model::IPlayerMount;
using game::model::IPlayerSkin;
using game::model::Root;
using game::model::SkinGroup;
using game::model::StaticSkin;

namespace {

/// How many frames pass between requesting a look and applying it.
constexpr int FRAMES_DELAY = 2;
constexpr float GROWTH_SECONDS = 0.2f;

/// Returns the group's name for log messages.
constexpr std::string_view ToText(SkinGroup group) {
    // The position in this array is the numeric value of the `SkinGroup`, so both must keep the
    // same order. A value beyond the end gives "unknown".
    constexpr std::string_view NAMES[] = {"None",  "SkinColor", "Hair",  "FaceAdd",  "Eyes",
                                          "Armor", "Weapon",    "Mount", "ChestKey", "ExtraSkin"};
    const auto index = static_cast<std::size_t>(group);
    return index < std::size(NAMES) ? NAMES[index] : "unknown";
}

std::shared_ptr<const StaticSkin> FindItem(std::uint64_t id) {
    const auto* const skins = GameServices::Data(&Root::staticSkins);
    return skins ? skins->Get(id) : nullptr;
}

std::optional<engine::Color> ToColor(const framework::Leaf<framework::Text>& text) {
    return engine::ParseColor(ValueOf(text).value_or(""));
}

/// Returns a darker and more saturated shade of the colour.
engine::Color ShadeOf(const engine::Color& color) {
    // Dark channels lose a larger share than bright ones, which raises the saturation: 1 stays 1,
    // 0.5 becomes 0.375 and 0.2 becomes 0.12.
    const auto shade = [](float value) { return value * (0.5f + 0.5f * value); };
    return {shade(color.r), shade(color.g), shade(color.b), color.a};
}

/// Applies the item's colours. Without a first colour `usual` is used, and without a second one a darker
/// shade.
void DyeSprites(const std::vector<engine::Ref<engine::WorldSprite>>& sprites, const StaticSkin* item,
                const engine::Color& usual) {
    const auto own = item ? ToColor(item->color1) : std::nullopt;
    const engine::Color color = own.value_or(usual);
    // The item's second colour counts only together with a valid first one. Otherwise the shade is
    // derived from `usual`, so that the two colours always match.
    const engine::Dye dye{color, (own ? ToColor(item->color2) : std::nullopt).value_or(ShadeOf(color))};
    for (const auto& sprite : sprites) sprite->SetDye(dye);
}

/// Returns an empty string without an item or colour.
std::string ColorTextOf(const StaticSkin* item) {
    return item ? ValueOf(item->color1).value_or("") : "";
}

/// Returns the id of the skin that belongs to this one, such as the back of an armour; 0 if there is none.
std::uint64_t AdditionalSkinOf(std::uint64_t id) {
    const auto* const skins = GameServices::Data(&Root::staticSkins);
    return skins ? skins->GetAdditionalSkin(id) : 0;
}

// Takes the first child until none is left, so it relies on `Destroy` removing the child from the
// slot at once.
void DestroyChildren(engine::Node& slot) {
    while (slot.ChildCount() > 0) framework::ResourceManager::Destroy(slot.Child(0));
}

engine::Node& PlaceCopy(const engine::Template& original, engine::Node& slot) {
    DestroyChildren(slot);
    engine::Node& copy = Instantiate(original.Root(), &slot);
    // Reset the transform, so that the copy sits exactly on the slot whatever position, rotation
    // or scale the template's root has.
    copy.SetLocalPosition({});
    copy.SetLocalRotation({});
    copy.SetLocalScale({1, 1, 1});
    return copy;
}

}  // namespace

void HeroRendererInstance::Describe(engine::Descriptor<HeroRendererInstance>& d) {
    using Instance = HeroRendererInstance;
    d.RequiredFields<&Instance::_heroAnimator, &Instance::_skinner, &Instance::_skinnerExecutable,
                     &Instance::_settings, &Instance::_rendering>();
    d.Fields<&Instance::_skinRenderers, &Instance::_hairRenderers, &Instance::_faceAddRenderers,
             &Instance::_weaponSlot, &Instance::_backArmorSlot, &Instance::_mountSlot,
             &Instance::_keepAnimating, &Instance::_earsSwitch, &Instance::_gender>();
}

void HeroRendererInstance::Setup(Skin skin, Mount mount, std::int64_t playerId) {
    _playerId = playerId;
    // Drop an earlier look that hasn't been applied yet.
    DropPending();
    if (mount && !mount->IsActive(GameServices::GetCurrentTimestamp())) mount = nullptr;
    // The pending look has been dropped by now, even if nothing is loaded here. Going back to the
    // look that is already shown thus cancels a change that was still waiting.
    if (!IsChangeRequired(skin.get(), mount.get())) return;
    // Makes `IsLoading` true during the delay, when no part has begun to load yet. Otherwise
    // `Update` would reveal the figure in its old look.
    _startedLoading = true;
    // Requesting the same look again only loads the parts that are still missing, so don't hide the figure.
    const std::pair wanted(skin->GetRawData(), mount ? mount->Id() : 0);
    // `_wanted` is empty before the first look and after `Clear`, which also counts as a new look.
    const bool isNewLook = std::exchange(_wanted, wanted) != wanted;
    if (isNewLook && (disableRenderingOnSetup || !_hasLook)) Hide();
    if (!_skinnerExecutable->Owner().IsActive()) {
        // Postpone the whole `Setup` and not just the look change, so that the mount's expiry and
        // the parts are checked again when it runs. `_wanted` is already set, so the repetition
        // doesn't hide the figure a second time.
        const auto repeat = [this, skin = std::move(skin), mount = std::move(mount), playerId] {
            Setup(skin, mount, playerId);
        };
        return _skinnerExecutable->Setup(framework::Bind(this, repeat));
    }
    auto* const runner = GameServices::CoroutineRunner();
    if (!runner) return;
    const auto change = [this, skin = std::move(skin), mount = std::move(mount)] {
        ChangeLook(*skin, mount.get());
        // From here on, the parts themselves tell whether something is loading. Resetting this
        // before `ChangeLook` would leave a moment in which neither does.
        _startedLoading = false;
        _hasLook = true;
    };
    _lookChange = runner->ScheduleWithFrames(FRAMES_DELAY, framework::Bind(this, change));
}

void HeroRendererInstance::Clear() {
    DropPending();
    // Forget the request, so that the next `Setup` that changes something may hide the figure
    // again, even for the same look.
    _wanted.reset();
    _rendering->SetState(1);
}

void HeroRendererInstance::Run(bool run) {
    // An inactive figure can't start running, but it must be told to stop. Otherwise it would still run when
    // it's active again.
    if (CanAnimate() || !run) _heroAnimator->Run(run);
}

void HeroRendererInstance::Attack(bool attack) {
    if (CanAnimate()) _heroAnimator->Attack(attack);
}

void HeroRendererInstance::GetHit(bool getHit) {
    if (CanAnimate()) _heroAnimator->GetHit(getHit);
}

bool HeroRendererInstance::IsLoading() const {
    // Covers both phases: the wait before `ChangeLook`, and then the loading of the single parts.
    return _startedLoading || std::ranges::any_of(Elements(), &LoadedHeroElement::IsLoading);
}

bool HeroRendererInstance::ElementsLoadedSuccessfully() const {
    return !IsLoading() && std::ranges::all_of(Elements(), &LoadedHeroElement::isSuccessfullyLoaded);
}

void HeroRendererInstance::Update() {
    // State 1 means visible, so there is nothing left to reveal. While parts are loading, the
    // check is simply repeated in the next frame.
    if (_rendering->State() == 1 || IsLoading()) return;
    Appear();
}

bool HeroRendererInstance::CanAnimate() const {
    return Owner().IsActive() && Animator() && Animator()->IsInitialized();
}

void HeroRendererInstance::DropPending() {
    _startedLoading = false;
    // A look waits in one of two places: as a postponed `Setup` in `_skinnerExecutable`, or as a
    // scheduled change in `_lookChange`. Clear both. Parts that `ChangeLook` has already begun to
    // load aren't affected.
    _skinnerExecutable->Setup(nullptr);
    StopRoutine(_lookChange);
}

void HeroRendererInstance::Hide() {
    // Stop a growth that is still running, so that it doesn't go on scaling a hidden figure.
    _growth.Kill();
    _rendering->SetState(0);
}

void HeroRendererInstance::Appear() {
    // A figure that was never hidden is visible already, in its default parts.
    const bool isGrowing = growsOnAppearance && IsHidden();
    _rendering->SetState(1);
    if (!isGrowing) return;
    engine::Node& figure = _heroAnimator->Owner();
    // The figure grows from zero to the scale it has at this moment, so the scale is read before
    // the tween sets the start value.
    _growth = engine::tween::Scale(figure, figure.LocalScale(), GROWTH_SECONDS).From({});
    _growth.SetEase(engine::Ease::OutCubic);
}

bool HeroRendererInstance::IsChangeRequired(const IPlayerSkin* skin, const IPlayerMount* mount) const {
    // Without the catalogue, `FindItem` returns null for every id, and the whole look would be
    // replaced by default parts.
    if (!skin || !GameServices::Data(&Root::staticSkins)) return false;
    const auto differs = [this](const LoadedHeroElement& element, std::uint64_t id) {
        return !element.HasSameSkinLoaded(FindItem(id).get(), _gender);
    };
    return differs(_armor, skin->ArmorId()) || differs(_backArmor, AdditionalSkinOf(skin->ArmorId())) ||
           differs(_hair, skin->HairId()) || differs(_eyes, skin->EyesId()) ||
           differs(_faceAdd, skin->FaceAddId()) || differs(_weapon, skin->WeaponId()) ||
           differs(_mount, mount ? mount->Id() : 0) || differs(_skinColor, skin->SkinColorId());
}

void HeroRendererInstance::ChangeLook(const IPlayerSkin& skin, const IPlayerMount* mount) {
    // The methods below dereference the loader without a check and rely on this one.
    if (!GameServices::GetService<AssetsLoader>()) return;
    // Must come before the parts, because a part that is unchanged or has no asset runs its
    // callback immediately, within this method.
    if (auto* const sounds = Sounds()) sounds->Begin();
    const StaticSkinPtr armor = FindItem(skin.ArmorId());
    // The callback holds its own reference to the item, as loading may end long after this method
    // has returned.
    LoadSpriteLibrary(_armor, armor, _settings->defaultArmor, [this, armor] {
        if (auto* const sounds = Sounds()) sounds->OnArmorLoaded(AssetOf(armor));
    });
    // The back has no id of its own in the skin; it follows from the armour. There is no default
    // for it, so an armour without a back leaves the slot empty.
    LoadSkinObject(_backArmor, FindItem(AdditionalSkinOf(skin.ArmorId())), nullptr, _backArmorSlot.Get());
    LoadHair(FindItem(skin.HairId()));
    const StaticSkinPtr eyes = FindItem(skin.EyesId());
    LoadSpriteLibrary(_eyes, eyes, _settings->defaultEyes, [this, eyes] {
        if (auto* const sounds = Sounds()) sounds->OnEyesLoaded(AssetOf(eyes));
    });
    LoadFaceAdd(FindItem(skin.FaceAddId()));
    LoadSkinObject(_weapon, FindItem(skin.WeaponId()), _settings->defaultWeapon, _weaponSlot.Get());
    LoadMount(mount);
    LoadSkinColor(FindItem(skin.SkinColorId()), skin.SkinColorId());
}

void HeroRendererInstance::LoadHair(const StaticSkinPtr& item) {
    LoadSpriteLibrary(_hair, item, _settings->defaultHair, [this, item] {
        DyeSprites(_hairRenderers, item.get(), _settings->defaultHairColor);
        // State 1 shows the ears. They are hidden only if there is an item and it asks for that,
        // so the default hair leaves them visible.
        if (_earsSwitch) _earsSwitch->SetState(!item || !ValueOf(item->hideEars));
        auto* const sounds = Sounds();
        if (!sounds) return;
        sounds->OnHairLoaded(AssetOf(item));
        sounds->OnHairColorChanged(ColorTextOf(item.get()));
    });
}

void HeroRendererInstance::LoadFaceAdd(const StaticSkinPtr& item) {
    LoadSpriteLibrary(_faceAdd, item, _settings->defaultFaceAdd, [this, item] {
        DyeSprites(_faceAddRenderers, item.get(), _settings->defaultFaceAddColor);
        auto* const sounds = Sounds();
        if (!sounds) return;
        sounds->OnFaceAddLoaded(AssetOf(item));
        sounds->OnFaceAddColorChanged(ColorTextOf(item.get()));
    });
}

void HeroRendererInstance::LoadMount(const IPlayerMount* mount) {
    // Runs after loading, because `_mount` has the new id and object only then. It is also needed
    // without a mount, to return to the animation on foot.
    const auto chooseAnimation = [this] {
        _heroAnimator->UpdateAnimator(_gender, _mount.SkinId(), _mount.Object());
    };
    LoadSkinObject(_mount, mount ? FindItem(mount->Id()) : nullptr, nullptr, _mountSlot.Get(),
                   chooseAnimation);
}

void HeroRendererInstance::LoadSkinColor(const StaticSkinPtr& item, std::uint64_t id) {
    if (_skinColor.HasSameSkinLoaded(item.get(), _gender)) return;
    if (auto* const sounds = Sounds()) sounds->OnSkinColorChanged(id);
    // A colour has no asset to load, so it's applied at once. An item of another group is treated
    // like a missing one and gives the default colours.
    if (item && !IsOfWrongGroup(_skinColor, item)) {
        _skinColor.Update(ValueOf(item->id), nullptr);
        return DyeSprites(_skinRenderers, item.get(), _settings->defaultSkinColor1);
    }
    _skinColor.UpdateToDefault();
    // Here the shade comes from the settings. `DyeSprites` would derive it from the first colour
    // instead.
    for (const auto& sprite : _skinRenderers)
        sprite->SetDye(engine::Dye{_settings->defaultSkinColor1, _settings->defaultSkinColor2});
}

void HeroRendererInstance::LoadSpriteLibrary(LoadedHeroElement& element, const StaticSkinPtr& item,
                                             const engine::SpriteLibraryPtr& usual,
                                             std::function<void()> onLoaded) {
    const bool isWrong = IsOfWrongGroup(element, item);
    if (isWrong || !element.HasSameSkinLoaded(item.get(), _gender)) {
        const std::uint64_t asset = AssetOf(item);
        // Asset 0 means that nothing was asked for, so the default part is a success. For an item
        // of the wrong group, or an asset that the loader doesn't have, the default is only a
        // substitute and this stays false.
        element.isSuccessfullyLoaded = asset == 0 && !isWrong;
        auto& loader = *GameServices::GetService<AssetsLoader>();
        if (!isWrong && loader.HasAsset(asset)) {
            // `element` is captured by reference, which works because it's a member of this
            // component; the callback is bound to `this`. The other values are copied, as they
            // would be gone by the time it runs.
            const auto show = [this, &element, item, usual, onLoaded](const AssetHandle& handle) {
                ShowSpriteLibrary(element, item, usual, handle);
                if (onLoaded) onLoaded();
            };
            return element.SetAssetHandle(loader.LoadAssetAsync(asset), framework::Bind(this, show));
        }
        _skinner->SetLibrary(usual);
        element.UpdateToDefault();
    }
    // Also reached if the library is unchanged, because the callback must still run: two hair
    // items may share a library but differ in colour.
    if (onLoaded) onLoaded();
}

void HeroRendererInstance::ShowSpriteLibrary(LoadedHeroElement& element, const StaticSkinPtr& item,
                                             const engine::SpriteLibraryPtr& usual,
                                             const AssetHandle& handle) {
    const auto library = handle.GetAsset<engine::SpriteLibrary>();
    if (!library) LogFailure("cannot load sprite library cosmetic", element, handle);
    _skinner->SetLibrary(library ? library : usual);
    element.isSuccessfullyLoaded = library != nullptr;
    // The item's id is recorded even if the usual library had to replace it.
    // `isSuccessfullyLoaded` tells the two cases apart.
    element.Update(ValueOf(item->id), nullptr);
}

void HeroRendererInstance::LoadSkinObject(LoadedHeroElement& element, const StaticSkinPtr& item,
                                          const engine::TemplatePtr& usual, engine::Node* slot,
                                          std::function<void()> onLoaded) {
    const bool isWrong = IsOfWrongGroup(element, item);
    if (isWrong || !element.HasSameSkinLoaded(item.get(), _gender)) {
        // Stays false until a copy of the item or a wanted default is in the slot, so a failure in
        // `ShowSkinObject` needn't reset it.
        element.isSuccessfullyLoaded = false;
        if (!slot) return;
        const std::uint64_t asset = AssetOf(item);
        auto& loader = *GameServices::GetService<AssetsLoader>();
        if (!isWrong && loader.HasAsset(asset)) {
            const auto show = [this, &element, item, usual, slot, onLoaded](const AssetHandle& handle) {
                ShowSkinObject(element, item, usual, *slot, handle);
                if (onLoaded) onLoaded();
            };
            return element.SetAssetHandle(loader.LoadAssetAsync(asset), framework::Bind(this, show));
        }
        LoadDefaultSkinObject(element, usual, slot);
        element.isSuccessfullyLoaded = asset == 0 && !isWrong;
        // An item of the wrong group has already been logged by `IsOfWrongGroup`, and asset 0 is
        // no failure.
        if (asset != 0 && !isWrong) Log("cannot load skin asset id: (" + std::to_string(asset) + ")");
    }
    if (onLoaded) onLoaded();
}

void HeroRendererInstance::ShowSkinObject(LoadedHeroElement& element, const StaticSkinPtr& item,
                                          const engine::TemplatePtr& usual, engine::Node& slot,
                                          const AssetHandle& handle) {
    const auto original = handle.GetAsset<engine::Template>();
    if (!original) {
        LogFailure("cannot load game object cosmetic", element, handle);
        return LoadDefaultSkinObject(element, usual, &slot);
    }
    engine::Node& copy = PlaceCopy(*original, slot);
    if (auto* const animator = copy.Get<engine::Animator>()) animator->SetEnabled(_keepAnimating);
    // Keep the copy's node with the id, as `LoadMount` passes it on to the animator.
    element.Update(ValueOf(item->id), &copy);
    element.isSuccessfullyLoaded = true;
}

void HeroRendererInstance::LoadDefaultSkinObject(LoadedHeroElement& element, const engine::TemplatePtr& usual,
                                                 engine::Node* slot) {
    // Comes before the early return, so that the element gives up its asset handle even if the
    // default is in place already.
    element.SetAssetHandle(nullptr);
    if (element.IsDefault()) return;
    if (usual) {
        PlaceCopy(*usual, *slot);
        element.UpdateToDefault();
    } else {
        DestroyChildren(*slot);
        // Without a default, id 0 and no object record that the slot is empty.
        element.Update(0, nullptr);
    }
}

// Logs each mismatch it finds, so callers ask once and keep the result. A missing item isn't
// wrong; it stands for the default part.
bool HeroRendererInstance::IsOfWrongGroup(const LoadedHeroElement& element, const StaticSkinPtr& item) const {
    if (!item || ValueOf(item->group) == element.Group()) return false;
    const std::string infos[] = {framework::SafeFormat("player id: {0}", _playerId),
                                 framework::SafeFormat("expected: {0} current: {1}", ToText(element.Group()),
                                                       ToText(ValueOf(item->group)))};
    Log("wrong item type", infos);
    return true;
}

void HeroRendererInstance::LogFailure(std::string_view message, const LoadedHeroElement& element,
                                      const AssetHandle& handle) const {
    const std::string infos[] = {
        framework::SafeFormat("player id: {0}", _playerId),
        framework::SafeFormat("({0}): {1}", ToText(element.Group()), handle.Info().ToText())};
    Log(message, infos);
}

void HeroRendererInstance::Log(std::string_view message, std::span<const std::string> infos) const {
    auto* const log = framework::Services::Log();
    if (!log) return;
    const auto* const settings = GameServices::Data(&Root::staticGameSettings);
    // With `cosmeticsLogging` the details go into a single warning. Otherwise they are written as
    // separate info lines, followed by the message.
    if (settings && settings->cosmeticsLogging)
        return log->Warning(message, this, {infos.begin(), infos.end()});
    for (const std::string& info : infos) log->Info(info);
    log->Info(message, this);
}

HeroLookChangedSounds* HeroRendererInstance::Sounds() const {
    // The sounds are optional: this is null on a figure without that component, so each caller has
    // to check.
    return Owner().Get<HeroLookChangedSounds>();
}

std::uint64_t HeroRendererInstance::AssetOf(const StaticSkinPtr& item) const {
    // The asset depends on the gender, so one item can have different assets for the two figures.
    // 0 stands for no asset.
    return item ? item->GetAsset(_gender) : 0;
}

std::array<const LoadedHeroElement*, 8> HeroRendererInstance::Elements() const {
    // A new part must be added here and in `IsChangeRequired`. Otherwise the figure would appear
    // before that part has loaded, or a change of it alone would be ignored.
    return {&_armor, &_backArmor, &_hair, &_eyes, &_faceAdd, &_weapon, &_mount, &_skinColor};
}

}  // namespace client
