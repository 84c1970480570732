/*
 * Logs problems with reward items: empty rewards, and items that can't be added up.
 */
#include "game/model/ItemConfigs.h"

#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace game::model {
namespace {

// Writes nothing until the services are initialized, so that a failed sum can return null even
// without a logger.
void LogError(std::string_view text) {
    if (framework::Services::Initialized()) framework::Services::Log()->Error(text);
}

}  // namespace

void LogIfMissing(const ItemConfigs& items) {
    if (items.empty() && framework::Services::Initialized())
        framework::Services::Log()->GetWrapper("GAME")->Info("missing reward");
}

void ItemConfig::ReportIncompatible() {
    LogError("Incompatible item configs added");
}

std::shared_ptr<ItemConfig> SkinItemConfig::Add(const ItemConfig*) const {
    LogError("Cannot add skin item configs");
    return nullptr;
}

}  // namespace game::model
