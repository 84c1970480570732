/*
 * Decides whether to offer a newer version and reports through onOpen whether the panel has
 * opened. Tutorials and a recent reminder rule it out before the server is asked. Once the server
 * has answered, later calls reuse the result until a soft reload starts or the component is
 * enabled again.
 */
#include "client/start/UpdateChecker.h"

#include "client/core/GameServices.h"
#include "client/core/HomePopup.h"
#include "framework/core/Bind.h"
#include "framework/core/GameVersion.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/localdata/StoredTime.h"
#include "game/model/ControlNodes.h"

namespace client {
namespace {

bool IsThereANewerVersion() {
    using framework::VersionNumber;
    const auto* const latest = GameServices::Data(&game::model::Root::versionLatest);
    // Without version data, or if the text can't be parsed, no update is offered. The same holds
    // for a version equal to the installed one.
    const auto version = latest ? VersionNumber::Parse(latest->Value().value_or("")) : std::nullopt;
    return version && *version > framework::GameVersion::Version();
}

}  // namespace

void UpdateChecker::OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) {
    const auto* const localData = GameServices::LocalData();
    const std::int64_t now = GameServices::GetCurrentTimestamp();
    // Reminders are stored at most a day ahead, so that is the limit for a plausible time. If 500
    // is stored, the popup is too early at 499 but allowed at 500.
    const bool isTooEarly =
        localData &&
        now < game::PlausibleTimeOrZero(localData->nextUpdateReminderTs.Get(), now + DAY_IN_SECONDS);
    auto* const game = GameServices::Gameplay();
    if (GameServices::IsAnyTutorialActive() || isTooEarly || !game) return onOpen(false);
    if (_isAnswered) return TryShowUpdatePanel(std::move(onOpen), std::move(onClose));
    const auto finish = [this, onOpen = std::move(onOpen), onClose = std::move(onClose)](bool /*success*/) {
        // A failed request counts as answered too, so the comparison uses the version known so far
        // and the next call doesn't ask again.
        _isAnswered = true;
        TryShowUpdatePanel(onOpen, onClose);
    };
    game->serverActions.CheckLatestVersion(framework::Bind(this, finish));
}

void UpdateChecker::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state == game::model::GameState::SoftReloadStarted) _isAnswered = false;
}

void UpdateChecker::OnEnable() {
    Listen(this);
    _isAnswered = false;
}

void UpdateChecker::TryShowUpdatePanel(std::function<void(bool isOpened)> onOpen,
                                       std::function<void()> onClose) {
    if (!IsThereANewerVersion()) return onOpen(false);
    // The reminder moves by a day only if the panel has really opened. Otherwise the stored time
    // stays, and the next call may try again.
    const auto remindLater = [onOpen = std::move(onOpen)](bool isOpened) {
        auto* const localData = GameServices::LocalData();
        if (isOpened && localData)
            localData->nextUpdateReminderTs.Set(GameServices::GetCurrentTimestamp() + DAY_IN_SECONDS);
        onOpen(isOpened);
    };
    Open(PanelType::UpdateAvailable, framework::MakeConfig(HomePopupConfig{.onClose = std::move(onClose)}),
         remindLater);
}

}  // namespace client
