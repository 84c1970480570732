#pragma once

#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"

namespace client {

/// Starts the game and waits for the home screen.
class AccountFixture : public GameOnDevice {
protected:
    AccountFixture() { GoHome(); }

    void GoHome(const std::string& language = "en") {
        Start();
        GameServices::LocalData()->preferredLanguage.Set(language);
        Until([] { return Shown(PanelType::Main) && !Shown(PanelType::Loading); });
        driver->Wait(0.5f);
    }

    /// Enters the line that is being fought for.
    void EnterBattle() {
        driver->Tap("Fight/Go");
        WaitFor(PanelType::Battle);
    }

    static bool Shown(PanelType panel) { return PanelsManager::GetShowedPanel<GamePanel>(panel) != nullptr; }

    void Open(PanelType panel, Where where = Where::current()) {
        // While another panel is loading, `Show` is ignored.
        Until([] { return !GameServices::GetService<PanelsManager>()->IsLoadingPanel(); }, where);
        PanelsManager::Show(panel);
        WaitFor(panel, where);
    }
};

}  // namespace client
