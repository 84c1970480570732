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

/// Shows the popups that come by themselves on the home screen one at a time: the first opener whose popup is
/// due opens it, and once it is closed all are asked again.
class PopupOpenerManager final
    : public engine::Component,
      public framework::Listens<game::model::TutorialStoppedEventData, game::model::Gifts,
                                game::model::Season, game::model::GameStateEventData,
                                game::model::RefreshDataEventData> {
public:
    static void Describe(engine::Descriptor<PopupOpenerManager>& d);

    /// Soon, and not before the turn of the home screen's popups has come. Does nothing while openers are
    /// asked, a popup is open or a tutorial runs.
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
    /// Stops waiting for whoever has been asked.
    void BeClosed();

    /// The most important one first.
    std::vector<engine::Ref<HomePopupOpener>> _popupOpeners;
    State _state = State::Closed;
    /// After a nap the login first has to tell what is due by now.
    bool _isReloading = false;
    std::size_t _index = 0;
    /// Counts who was asked. What others still have to say comes too late.
    int _question = 0;
};

}  // namespace client
