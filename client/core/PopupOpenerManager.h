#pragma once

#include <vector>

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"

namespace game::model {
class Gifts;
class Season;
struct GameStateEventData;
struct RefreshDataEventData;
struct TutorialStoppedEventData;
}  // namespace game::model

namespace client {

/// Shows the home screen's popups one at a time. The first opener whose popup is due opens it. When it is
/// closed, the search for a due popup starts again.
class PopupOpenerManager final
    : public engine::Component,
      public framework::Listens<game::model::TutorialStoppedEventData, game::model::Gifts,
                                game::model::Season, game::model::GameStateEventData,
                                game::model::RefreshDataEventData> {
public:
    static void Describe(engine::Descriptor<PopupOpenerManager>& d);

    /// Looks for a popup that is due, as soon as the home screen's popups may open. Does nothing while
    /// openers are being asked, a popup is open or a tutorial is running.
    void StartOpening();

    void OnEvent(const game::model::TutorialStoppedEventData&) override { StartOpening(); }
    void OnEvent(const game::model::Gifts&) override { StartOpening(); }
    void OnEvent(const game::model::Season&) override { StartOpening(); }
    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::RefreshDataEventData&) override { _isReloading = false; }

private:
    enum class State { Opening, Opened, Closed };

    void OnEnable() override;
    void OnDisable() override;

    engine::Routine OpenWhenQuiet();
    void Open(std::size_t index);
    void OnPopupOpened(bool isOpened);
    void OnPopupClosed();
    /// Sets the state to closed, and ignores further callbacks from the opener that was called last.
    void SetClosed();

    /// In order of importance, the most important one first.
    std::vector<engine::Ref<HomePopupOpener>> _popupOpeners;
    State _state = State::Closed;
    /// Whether the game is logging in again, for example after the app was in the background. Only after the
    /// login is it known which popups are due.
    bool _isReloading = false;
    std::size_t _index = 0;
    /// Identifies the latest call of an opener. Callbacks from earlier calls are ignored.
    int _latestCall = 0;
};

}  // namespace client
