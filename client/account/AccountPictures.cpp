/*
 * Lists the account panels to take pictures of. The account management panel appears twice, the
 * second time after a simulated update of the player.
 */
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"

namespace client {
namespace {

void ShowLinkedAccounts() {
    SimulateUpdate(R"({"player": {"platform": 6}})",
                   [] { PanelsManager::Show(PanelType::AccountManagement); });
}

constexpr PanelPicture PICTURES[] = {
    {PanelType::Settings},          {PanelType::LanguagePanel},
    {PanelType::AccountManagement}, {PanelType::AccountManagement, "linked", ShowLinkedAccounts},
    {PanelType::ChangePlayerName},  {PanelType::EditPlayer},
    {PanelType::RateUsPopup},
};

}  // namespace

// The array lives as long as the program, so the span stays valid.
std::span<const PanelPicture> AccountPictures() {
    return PICTURES;
}

}  // namespace client
