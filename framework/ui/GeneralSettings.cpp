#include "framework/ui/GeneralSettings.h"

#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "framework/core/Logger.h"
#include "framework/core/Services.h"

namespace framework {

void GeneralSettings::Describe(engine::Descriptor<GeneralSettings>& d) {
    d.RequiredFields<&GeneralSettings::supportMail>();
    d.Fields<&GeneralSettings::supportTopicFormat, &GeneralSettings::translationsServerUrl,
             &GeneralSettings::translationsGetApi, &GeneralSettings::translationsUploadApi>();
}

std::shared_ptr<const GeneralSettings> GeneralSettings::Get() {
    static const std::string PATH = "Vorlith/GeneralSettings";
    auto settings = engine::Engine::Current().Get<engine::Resources>().TryLoad<GeneralSettings>(PATH);
    Logger* const log = settings ? nullptr : Services::Log();
    if (log) log->Error("cannot get general settings from: " + PATH);
    return settings;
}

}  // namespace framework
