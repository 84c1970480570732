#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game::model {

/// One item of a reward, as the views show it.
class ItemConfig {
public:
    virtual ~ItemConfig() = default;

    /// Both together, or null with an error in the log when they can't be summed.
    virtual std::shared_ptr<ItemConfig> Add(const ItemConfig* other) const = 0;

    /// Stands for something that the player owns already.
    bool duplicate = false;
    bool isTaken = false;

protected:
    static void ReportIncompatible();
};

using ItemConfigs = std::vector<std::shared_ptr<ItemConfig>>;

/// Notes in the log that the server has sent a reward without anything in it.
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
/// Percent of the experience that the player's current level takes.
class XpPercentItemConfig final : public AmountItemConfig<XpPercentItemConfig, float> {
    using AmountItemConfig::AmountItemConfig;
};

class SkinItemConfig final : public ItemConfig {
public:
    SkinItemConfig(std::uint64_t skinId, std::int64_t a) : id(skinId), amount(a) {}

    /// Skins are never summed.
    std::shared_ptr<ItemConfig> Add(const ItemConfig* other) const override;

    std::uint64_t id;
    std::int64_t amount;
};

}  // namespace game::model
