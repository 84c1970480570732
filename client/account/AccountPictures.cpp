#include "client/account/AccountRegistration.h"
#include "client/core/PanelPicture.h"

namespace client {
namespace {

constexpr PanelPicture PICTURES[] = {
    {PanelType::Settings},         {PanelType::LanguagePanel}, {PanelType::AccountManagement},
    {PanelType::ChangePlayerName}, {PanelType::EditPlayer},    {PanelType::RateUsPopup},
};

}  // namespace

std::span<const PanelPicture> AccountPictures() {
    return PICTURES;
}

}  // namespace client
