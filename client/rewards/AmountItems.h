#pragma once

#include "client/rewards/ItemBase.h"
#include "framework/ui/TextSetter.h"

/// These components each show an item that is an amount of something, such as gems.
namespace client {

template <class TItem>
class AmountItem : public ItemBase {
public:
    template <class T>
    static void Describe(engine::Descriptor<T>& d) {
        d.template Base<ItemBase>();
        d.Field("_amount", &AmountItem::_amount).Required();
    }

    void Setup(const game::model::ItemConfig* item) override {
        if (const auto* const own = dynamic_cast<const TItem*>(item))
            _amount->SetText(own->amount);
        else
            _amount->SetText("");
        SetupExtensions(item);
    }
    bool IsValid(const game::model::ItemConfig* item) const override {
        return dynamic_cast<const TItem*>(item) != nullptr;
    }

private:
    engine::Ref<framework::TextSetter> _amount;
};

class GemItem final : public AmountItem<game::model::GemItemConfig> {};
class EnergyItem final : public AmountItem<game::model::EnergyItemConfig> {};
class SeasonPointsItem final : public AmountItem<game::model::SeasonPointsItemConfig> {};
class AttackPointsItem final : public AmountItem<game::model::AttackPointsItemConfig> {};

/// Shows experience. The item may also give it as a percentage of what the player's current level requires.
class XpItem final : public ItemBase {
public:
    static void Describe(engine::Descriptor<XpItem>& d);

    void Setup(const game::model::ItemConfig* item) override;
    bool IsValid(const game::model::ItemConfig* item) const override;

    void SetupWithAmount(std::uint64_t amount);
    void SetupWithPercent(float percent);

private:
    engine::Ref<framework::TextSetter> _amount;
};

}  // namespace client
