/*
 * Lists two panels with functions that open them, each with a fixed translation tag in its config.
 */
#include "client/core/PanelConfigs.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"
#include "client/notices/QmarkPanel.h"

namespace client {
namespace {

constexpr PanelPicture PICTURES[] = {
    {PanelType::Confirm, "",
     [] {
         PanelsManager::Show(PanelType::Confirm,
                             ConfirmPanelConfig{.translationTag = "T_EXIT_GAME_WARNING", .isGoodbye = true});
     }},
    {PanelType::QmarkPanel, "",
     [] {
         PanelsManager::Show(PanelType::QmarkPanel,
                             QmarkPanelConfig{.tag = "T_SUMMARY_DETAILS_CHAMPION_INFO"});
     }},
};

}  // namespace

// The array has static storage duration, so the returned span stays valid after the call.
std::span<const PanelPicture> NoticesPictures() {
    return PICTURES;
}

}  // namespace client
