/*
 * Adds the folder's panels to the type registry. A new panel has to be added to this list too,
 * while a mere base class such as `NamePanel` isn't listed.
 */
#include "client/core/Registration.h"

#include "client/account/AccountManagementPanel.h"
#include "client/account/ChangePlayerNamePanel.h"
#include "client/account/EditPlayerPanel.h"
#include "client/account/LanguagePanel.h"
#include "client/account/RateUsPopup.h"
#include "client/account/SettingsPanel.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterAccount(engine::TypeRegistry& types) {
    types.Add<AccountManagementPanel, ChangePlayerNamePanel, EditPlayerPanel, LanguagePanel, RateUsPopup,
              SettingsPanel>();
}

}  // namespace client
