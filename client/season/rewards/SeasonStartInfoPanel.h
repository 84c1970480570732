/*
 * Popup that shows the season, the guild and the division in text fields and a banner, and that
 * the Android back key leaves in the same way as `StartSeason`.
 */
#pragma once

#include "client/banners/GuildFigure.h"
#include "client/core/HomePopup.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// Introduces the current season. Shown until the player has confirmed it once.
class SeasonStartInfoPanel final : public HomePopup<> {
public:
    static void Describe(engine::Descriptor<SeasonStartInfoPanel>& d);

    PanelType Type() const override { return PanelType::SeasonStartInfo; }

    void StartSeason();

    void OnAndroidBackButton() override {
        // If `IsBackKeyMeant()` is false, the key press has no effect here.
        if (IsBackKeyMeant()) StartSeason();
    }

private:
    void OnEnable() override;

    engine::Ref<framework::TextSetter> _seasonNumber;
    engine::Ref<framework::TextSetter> _seasonName;
    engine::Ref<framework::TextSetter> _guildName;
    engine::Ref<GuildFigure> _guildBanner;
    engine::Ref<framework::TextSetter> _division;
};

}  // namespace client
