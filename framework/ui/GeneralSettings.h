#pragma once

#include <memory>
#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// The game's support address and other general settings, loaded from Vorlith/GeneralSettings.
struct GeneralSettings {
    static void Describe(engine::Descriptor<GeneralSettings>& d);

    /// Null, with an error in the log, if the settings are missing.
    static std::shared_ptr<const GeneralSettings> Get();

    std::string supportMail;
    /// The subject of support emails. {0} stands for the game's name.
    std::string supportTopicFormat = "{0} - SUPPORT";

    // For tools that manage the translations.
    std::string translationsServerUrl;
    std::string translationsGetApi = "dev/getclientstrings/";
    std::string translationsUploadApi = "dev/addclientstring/";
};

}  // namespace framework
