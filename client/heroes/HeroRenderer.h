#pragma once

#include "client/heroes/HeroRendererInstance.h"
#include "framework/assets/AssetsAvailableEventData.h"
#include "framework/core/Listens.h"
#include "game/model/Events.h"

namespace client {

/// An animated hero in a given look. If `Setup` gets a player's id, the hero follows changes of that player's
/// look.
class HeroRenderer final
    : public engine::Component,
      public framework::Listens<game::model::SkinChangedEventData, framework::AssetsAvailableEventData> {
public:
    using Skin = HeroRendererInstance::Skin;
    using Mount = HeroRendererInstance::Mount;

    static void Describe(engine::Descriptor<HeroRenderer>& d);

    /// Without a skin, shows the male figure and leaves its look as it is.
    void Setup(Skin skin, Mount mount, std::int64_t playerId);
    /// Shows a guild member or the owner of a profile. `person` may be null.
    template <class TPerson>
    void Setup(const std::shared_ptr<TPerson>& person) {
        person ? Setup(person->skin, person->mount, person->id) : Setup(nullptr, nullptr, 0);
    }
    void SetupEmotion(AvatarEmotion emotion);
    void Run(bool run) { Instance().Run(run); }
    void Attack(bool attack) { Instance().Attack(attack); }
    void GetHit(bool getHit) { Instance().GetHit(getHit); }

    bool IsHidden() const { return !_former && Instance().IsHidden(); }
    bool IsAppearing() const { return Instance().IsAppearing(); }
    bool IsLoading() const { return Instance().IsLoading(); }
    /// Whether all parts of the look have loaded. False if a default part replaces one that couldn't be
    /// loaded.
    bool ElementsLoadedSuccessfully() const { return Instance().ElementsLoadedSuccessfully(); }
    engine::Animator* Animator() const { return Instance().Animator(); }
    void EnableRendering(bool enable);
    /// Returns false before the first `Setup`.
    bool IsMale() const { return _isMale.value_or(false); }
    /// Returns the figure of the current look's gender, or the female one before the first `Setup`.
    HeroRendererInstance& Instance() const { return IsMale() ? *_male : *_female; }

    void OnEvent(const game::model::SkinChangedEventData& event) override;
    void OnEvent(const framework::AssetsAvailableEventData&) override;

private:
    void Awake() override { Listen(this); }
    void LateUpdate() override;
    void OnDestroy() override { StopListening(this); }

    void Choose(bool isMale, bool keepsFormer);
    void DropFormer();

    bool _disableRenderingOnSetup = true;
    bool _growsOnAppearance = true;
    engine::Ref<HeroRendererInstance> _male;
    engine::Ref<HeroRendererInstance> _female;
    /// 1 while the hero has a mount, even if it has expired and isn't shown.
    engine::Ref<framework::MultiSwitch> _mountSwitch;

    Skin _skin;
    Mount _mount;
    std::int64_t _playerId = 0;
    std::optional<bool> _isMale;
    /// The player's previous figure after a change of gender. It stays visible until the new one has
    /// appeared.
    engine::Ref<HeroRendererInstance> _former;
};

}  // namespace client
