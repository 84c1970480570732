#pragma once

#include "client/battle/scene/BattleLocationsBase.h"
#include "client/battle/scene/Location.h"
#include "framework/assets/BundleLoader.h"
#include "game/model/BossEvents.h"

namespace client {

/// Belongs on the battleground of a boss, which players download as a separate file.
class BossEventLocationBundle final : public Location {
public:
    static void Describe(engine::Descriptor<BossEventLocationBundle>& d);

    BattleBoss* Boss() const { return _boss.Get(); }

private:
    engine::Ref<BattleBoss> _boss;
};

class BossEventLocationLoader final
    : public framework::BundleLoader<std::shared_ptr<const game::model::StaticBossEvent>,
                                     BossEventLocationBundle> {
public:
    static void Describe(engine::Descriptor<BossEventLocationLoader>& d) { d.Base<BundleLoader>(); }

private:
    using Event = std::shared_ptr<const game::model::StaticBossEvent>;

    std::uint64_t GetFileId(const Event& event) const override;
    void SetupBundle(const Event& /*event*/, BossEventLocationBundle& /*place*/) override {}
};

/// The scene of a boss event, in which fighters attack the boss when they score.
class BossEventLocation final : public BattleLocationsBase {
public:
    static void Describe(engine::Descriptor<BossEventLocation>& d);

    /// `bossEventId` is the id of the event's battle.
    void Setup(std::int64_t bossEventId, std::int32_t lineIndex);

    using BattleLocationsBase::OnEvent;
    void OnEvent(const BattleHeroesEventData& heroes) override;
    BattleHero* GetHero(std::int64_t id, bool isLineOwner) override;

private:
    void OnDisable() override;

    void OnLocationLoaded(BossEventLocationBundle& bundle);
    void LayOut(const Fighters& fighters, bool won, bool initialSetup);
    void Attack(BattleHero& attacker);

    Figures _heroes;
    engine::Ref<BattleHero> _reserve;
    engine::Ref<BattleHero> _myHero;
    engine::Ref<BossEventLocationLoader> _locationLoader;
    /// 1 until the battleground has loaded.
    engine::Ref<framework::MultiSwitch> _loading;

    std::int32_t _lineIndex = 0;
    /// The event whose battleground is shown or loading.
    std::optional<std::int64_t> _staticEventId;
    engine::Ref<BossEventLocationBundle> _location;
};

}  // namespace client
