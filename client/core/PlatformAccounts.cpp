/*
 * Collects the account ids known on this device: the login service's user id goes into the field
 * for iOS or Android, and a logged-in Facebook account adds its id and token.
 */
#include "client/core/PlatformAccounts.h"

#include "framework/core/DeviceInfo.h"
#include "framework/core/FindService.h"
#include "framework/services/social/IFacebook.h"
#include "framework/services/social/ISocialLoginManager.h"

namespace client {

using framework::DeviceInfo;
using framework::Platform;

game::PlatformIds PlatformAccount(std::string userId) {
    game::PlatformIds ids;
    // At most one of these branches runs, so `userId` is moved from only once.
    if (DeviceInfo::Platform == Platform::IOS) ids.appleId = std::move(userId);
    if (DeviceInfo::Platform == Platform::Android) ids.googlePlayId = std::move(userId);
    return ids;
}

game::PlatformIds SignedInAccounts() {
    const auto* const platform = framework::FindService<framework::ISocialLoginManager>();
    game::PlatformIds ids = PlatformAccount(platform ? platform->AuthorizedUserId() : "");
    const auto* const facebook = framework::FindService<framework::IFacebook>();
    if (facebook && facebook->IsLoggedIn()) {
        ids.facebookId = facebook->UserId();
        ids.facebookToken = facebook->Token();
    }
    return ids;
}

}  // namespace client
