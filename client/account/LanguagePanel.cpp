/*
 * Shows the languages set up in the panel and marks the preferred one. A choice is written to the
 * local data first, and `Refresh` then reads it back from there, so the marks follow what is
 * stored.
 */
#include "client/account/LanguagePanel.h"

#include "client/core/GameServices.h"
#include "framework/core/StringExtensions.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/ControlNodes.h"
#include "game/model/Root.h"

namespace client {

void LanguagePanel::LanguageConfig::Describe(engine::Descriptor<LanguageConfig>& d) {
    d.RequiredFields<&LanguageConfig::language, &LanguageConfig::label, &LanguageConfig::chosen>();
}

void LanguagePanel::Describe(engine::Descriptor<LanguagePanel>& d) {
    d.Base<GamePanel>();
    d.RequiredFields<&LanguagePanel::_languages>();
    d.Methods<&LanguagePanel::ChooseLanguage>();
}

void LanguagePanel::ChooseLanguage(std::string language) {
    auto* const localData = GameServices::LocalData();
    // Choosing the current language again changes nothing, so nothing is stored.
    if (!localData || localData->preferredLanguage.Get() == language) return;
    localData->preferredLanguage.Set(std::move(language));
    Refresh();
}

void LanguagePanel::Refresh() {
    auto* const localData = GameServices::LocalData();
    const std::string preferred = localData ? localData->preferredLanguage.Get() : "";
    const auto* const strings = GameServices::Data(&game::model::Root::staticClientStrings);
    for (const LanguageConfig& entry : _languages) {
        // The name of each language is written in that language.
        const framework::Text name =
            strings ? strings->Get(entry.language, "T_SETTINGS_PANEL_LANGUAGE") : std::nullopt;
        // Without a translation the label keeps the text it has.
        if (name && !name->empty()) entry.label->SetText(*name);
        // Case is ignored, so a stored "EN" also marks the entry "en".
        entry.chosen->SetState(framework::StringExtensions::EqualsIgnoringCase(preferred, entry.language));
    }
}

}  // namespace client
