#pragma once

#include <memory>
#include <string>

#include "engine/data/Descriptor.h"

namespace framework {

/// What the game says about itself and its makers, from Vorlith/GeneralSettings.
struct GeneralSettings {
    static void Describe(engine::Descriptor<GeneralSettings>& d);

    /// Null, with an error, when there is none.
    static std::shared_ptr<const GeneralSettings> Get();

    std::string supportMail;
    /// With the game's name as {0}.
    std::string supportTopicFormat = "{0} - SUPPORT";

    // For the tools that keep the texts.
    std::string translationsServerUrl;
    std::string translationsGetApi = "dev/getclientstrings/";
    std::string translationsUploadApi = "dev/addclientstring/";
};

}  // namespace framework
