#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game::model {

/// One item of a reward, as screens show it.
class ItemConfig {
public:
    virtual ~ItemConfig() = default;

    /// Returns the sum of both items. If they can't be added, logs an error and returns null.
    virtual std::shared_ptr<ItemConfig> Add(const ItemConfig* other) const = 0;

    /// Whether the player already owned the item.
    bool duplicate = false;
    bool isTaken = false;

protected:
    static void ReportIncompatible();
};

using ItemConfigs = std::vector<std::shared_ptr<ItemConfig>>;

/// If there are no items, logs that the server has sent an empty reward.
void LogIfMissing(const ItemConfigs& items);

/// An item that is just an amount of something.
template <class TItem, class TAmount = std::uint64_t>
class AmountItemConfig : public ItemConfig {
public:
    explicit AmountItemConfig(TAmount a) : amount(a) {}

    std::shared_ptr<ItemConfig> Add(const ItemConfig* other) const override {
        if (const auto* const item = dynamic_cast<const TItem*>(other))
            return std::make_shared<TItem>(amount + item->amount);
        ReportIncompatible();
        return nullptr;
    }

    TAmount amount;
};

class AttackPointsItemConfig final : public AmountItemConfig<AttackPointsItemConfig> {
    using AmountItemConfig::AmountItemConfig;
};
class EnergyItemConfig final : public AmountItemConfig<EnergyItemConfig> {
    using AmountItemConfig::AmountItemConfig;
};
class GemItemConfig final : public AmountItemConfig<GemItemConfig> {
    using AmountItemConfig::AmountItemConfig;
};
class SeasonPointsItemConfig final : public AmountItemConfig<SeasonPointsItemConfig> {
    using AmountItemConfig::AmountItemConfig;
};
class XpItemConfig final : public AmountItemConfig<XpItemConfig> {
    using AmountItemConfig::AmountItemConfig;
};
/// A percentage of the XP that the player's current level takes.
class XpPercentItemConfig final : public AmountItemConfig<XpPercentItemConfig, float> {
    using AmountItemConfig::AmountItemConfig;
};

class SkinItemConfig final : public ItemConfig {
public:
    SkinItemConfig(std::uint64_t skinId, std::int64_t a) : id(skinId), amount(a) {}

    /// Always logs an error and returns null, because two skins have no sum.
    std::shared_ptr<ItemConfig> Add(const ItemConfig* other) const override;

    std::uint64_t id;
    std::int64_t amount;
};

}  // namespace game::model
