#pragma once

#include <set>

#include "client/core/PanelsManager.h"
#include "framework/core/StringUtils.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
#include "tests/client/GameOnDevice.h"
#include "tests/client/SentRequests.h"

namespace client {

/// Answers the popups that open by themselves on the home screen, as a player would.
class PlayerAtHome : public GameOnDevice {
protected:
    using GameOnDevice::GameOnDevice;
    using Panels = std::vector<std::string_view>;

    static bool IsShown(PanelType type) { return PanelsManager::GetShowedPanel<GamePanel>(type); }
    /// Identifies one showing of a popup: each time it opens, it has a new configuration object.
    using Opening = std::shared_ptr<const framework::PanelConfig>;
    static Opening OpeningOf(PanelType popup) {
        return GameServices::GetService<PanelsManager>()->GetLastSettings(popup).first;
    }
    /// Returns the popup on top of the home screen, or `None` if there is none or it has already been
    /// answered.
    PanelType Popup() const {
        const auto open = GameServices::GetService<PanelsManager>()->BackStack();
        if (!IsShown(PanelType::Main) || open.empty() || open.back() == PanelType::Main)
            return PanelType::None;
        return _answered.contains(OpeningOf(open.back())) ? PanelType::None : open.back();
    }
    void WaitForPopup(PanelType popup, Where where = Where::current()) {
        Until([&] { return Popup() == popup; }, where, engine::EnumName(popup));
        // Wait for the popup's buttons, which appear last.
        driver->Wait(2);
    }
    virtual void Answer(PanelType popup) {
        switch (popup) {
            case PanelType::BossEventReward:
            case PanelType::LevelUp:
            case PanelType::SeasonRewardsPopup:
                return driver->Tap("Content/Collect");
            case PanelType::DailyRewards:
                return driver->Tap("Week/Collect");
            case PanelType::EventInfo:
            case PanelType::FlashOfferPopup:
                return driver->Tap("Window/Close");
            case PanelType::GuildRankingPositionChangedPanel:
                return driver->Tap("Window/Content/Ok");
            default:
                return driver->Tap("Content/Go");
        }
    }
    /// Waits until no other popup opens on top, then answers the top one and returns its type. Returns `None`
    /// if there is none.
    PanelType AnswerNext() {
        PanelType popup = PanelType::None;
        while (popup != Popup()) {
            popup = Popup();
            driver->Wait(2);
            // Wait until touches aren't blocked any more, for example by the request for the previous reward.
            Until([this] { return !IsTouchBlocked(); });
        }
        if (popup == PanelType::None) return popup;
        _answered.insert(OpeningOf(popup));
        Answer(popup);
        return popup;
    }
    /// Answers popups until no new one has opened for a while, and returns their names in order.
    Panels AnswerAll() {
        Panels answered;
        // Count frames instead of measuring real time, because everything takes longer on a slow machine.
        constexpr int QUIET_FRAMES = 250;
        for (int quiet = 0; quiet < QUIET_FRAMES; ++quiet) {
            driver->Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(3));
            if (GameServices::GetService<PanelsManager>()->IsLoadingPanel()) quiet = 0;
            const PanelType popup = AnswerNext();
            if (popup == PanelType::None) continue;
            answered.push_back(engine::EnumName(popup));
            driver->Wait(0.5f);
            quiet = 0;
        }
        EXPECT_TRUE(GameServices::GetService<PanelsManager>()->BackStack().size() <= 1)
            << "all popups should be closed";
        return answered;
    }
    /// Returns the list without the popups for a new level and for the player's new position in the guild,
    /// because collecting rewards may cause those.
    static Panels WithoutLevels(Panels answered) {
        std::erase(answered, "LevelUp");
        std::erase(answered, "GuildRankingPositionChangedPanel");
        return answered;
    }
    void ExpectCorrectTopBar() {
        driver->Wait(3);
        const auto text = [](auto game::model::Player::*value) {
            return framework::StringUtils::FormatBigNumberWithSymbols(
                GameServices::Data(&game::model::Root::player, value));
        };
        EXPECT_EQ(driver->Text("TopBar/Bar/Gems"), text(&game::model::Player::gems));
        const std::int64_t energy =
            GameServices::Data(&game::model::Root::player, &game::model::Player::energy);
        EXPECT_TRUE(driver->Text("TopBar/Bar/Energy").starts_with(std::to_string(energy) + "/"));
    }
    std::vector<std::int64_t> CollectedGifts() {
        std::vector<std::int64_t> gifts;
        for (const server::Json& request : SentRequests(server, "logged/player/collectgift"))
            gifts.push_back(server::Value(request, "gift_id"));
        return gifts;
    }

private:
    /// The popups that have been answered. Some of them may still be closing.
    std::set<Opening> _answered;
};

}  // namespace client
