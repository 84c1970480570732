/*
 * Loads the settings of the country lookup from the game's resources and names the fields that are
 * read from them.
 */
#include "framework/services/location/IpStackSettings.h"

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

void IpStackSettings::Describe(engine::Descriptor<IpStackSettings>& d) {
    d.Fields<&IpStackSettings::isEnabled, &IpStackSettings::url, &IpStackSettings::accessKey,
             &IpStackSettings::expirationDays>();
}

std::shared_ptr<const IpStackSettings> IpStackSettings::Get() {
    static const std::string PATH = "Vorlith/IpStackSettings";
    auto settings = engine::Engine::Current().Get<engine::Resources>().TryLoad<IpStackSettings>(PATH);
    // The logger is only fetched after a failure and can be null itself; then the caller learns of
    // the failure from the null result alone.
    Logger* const log = settings ? nullptr : Services::Log();
    if (log) log->Error("cannot get general settings from: " + PATH);
    return settings;
}

}  // namespace framework
