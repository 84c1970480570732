#include "client/app/PanelPictures.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <thread>
#include <vector>

#include "client/core/BattleLookup.h"
#include "client/core/PanelsManager.h"
#include "client/core/SeasonLookup.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Battle.h"

namespace client {
namespace {

/// Some pictures change the game's data for all that follow, especially those of the home screen. So they are
/// last.
constexpr PicturesOfFolder* FOLDERS[] = {
    StartPictures,   NoticesPictures,       RewardsPictures,    AccountPictures,       ProfilesPictures,
    GuildPictures,   FoundingPictures,      WardrobePictures,   BattlePictures,        EventsPictures,
    FriendsPictures, GiftsPictures,         ChatPictures,       ShopPictures,          DailyRewardsPictures,
    SeasonPictures,  SeasonRankingPictures, SeasonPassPictures, SeasonRewardsPictures, TrainingPictures,
    HomePictures};

constexpr float FRAME_SECONDS = 1.0f / 60;
constexpr std::chrono::seconds LONGEST_WAIT(30);

bool IsShown(PanelType type) {
    return PanelsManager::GetShowedPanel<GamePanel>(type);
}

/// Marks the season and the boss event as seen. Otherwise, they would be announced before the home screen can
/// be used.
void MarkAnnouncementsAsSeen() {
    game::LocalDataManager& settings = *GameServices::LocalData();
    const std::int32_t season = CurrentSeason();
    if (season != 0 && settings.seasonInfoShown.Get() != season) settings.seasonInfoShown.Set(season);
    const auto boss = FindCurrentBossEvent();
    if (boss && std::ranges::count(settings.seenSeasonEventPopups.Get(), boss->id) == 0)
        settings.seenSeasonEventPopups.Set({boss->id});
}

std::string OpenPanels() {
    std::string names;
    for (const PanelType type : GameServices::GetService<PanelsManager>()->BackStack())
        names += " " + std::string(engine::EnumName(type));
    return names;
}

/// Lets time pass much faster in the game than on the server, which runs in real time. While a request is
/// pending, the game must not get far ahead: it would give up waiting for the response and restart.
class Course {
public:
    explicit Course(const RunFrame& runFrame) : _runFrame(runFrame) {}

    /// Returns false if the condition isn't met in time.
    bool WaitFor(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + LONGEST_WAIT;
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            Pass(FRAME_SECONDS);
        }
        return true;
    }
    /// Lets this many seconds pass in the game. Uses few frames, so that hardly any time passes on the
    /// server.
    void Settle(float seconds) {
        constexpr float STEP = 0.15f;
        while (seconds > 0) seconds -= Pass(STEP);
    }

private:
    /// Runs one frame. Returns how much time has passed in the game, which can be less than `seconds`.
    float Pass(float seconds) {
        constexpr std::chrono::milliseconds MOMENT(1);
        constexpr float FARTHEST_AHEAD = 3;
        const auto* const game = GameServices::Gameplay();
        _ahead = game && game->RequestsInProgressCount() > 0 ? _ahead + seconds : 0;
        if (_ahead > FARTHEST_AHEAD) seconds = std::chrono::duration<float>(MOMENT).count();
        _runFrame(seconds);
        std::this_thread::sleep_for(MOMENT);
        return seconds;
    }

    const RunFrame& _runFrame;
    float _ahead = 0;
};

}  // namespace

std::span<const PanelPicture> PanelPictures() {
    static const std::vector<PanelPicture> ALL = [] {
        std::vector<PanelPicture> all;
        for (const auto pictures : FOLDERS) all.insert(all.end(), pictures().begin(), pictures().end());
        return all;
    }();
    return ALL;
}

void GoHome(const RunFrame& runFrame) {
    Course course(runFrame);
    const auto hasStarted = [] {
        MarkAnnouncementsAsSeen();
        return !IsShown(PanelType::Loading);
    };
    if (!course.WaitFor(hasStarted)) throw std::runtime_error("the game doesn't start; is there a server?");
    // Open the home screen again and again until it stays open, because a popup that is closing may open the
    // next one.
    const auto isHome = [&course] {
        PanelsManager::Show(PanelType::Main);
        course.Settle(0.5f);
        return IsShown(PanelType::Main);
    };
    if (!course.WaitFor(isHome))
        throw std::runtime_error("the home screen doesn't open; open panels:" + OpenPanels());
}

void Open(const PanelPicture& picture, const RunFrame& runFrame) {
    Course course(runFrame);
    // Request the player's current values now. Otherwise the game requests them automatically some seconds
    // later, and the response could undo the picture's changes.
    GameServices::Gameplay()->serverActions.VoidMessage();
    course.WaitFor([] { return GameServices::Gameplay()->RequestsInProgressCount() == 0; });
    if (picture.open)
        picture.open();
    else
        PanelsManager::Show(picture.type);
    const auto isShown = [&picture] { return IsShown(picture.type); };
    if (!course.WaitFor([&isShown] { return isShown() && IsAllDone(); }))
        throw std::runtime_error(picture.Name() + " doesn't appear; open panels:" + OpenPanels());
    course.Settle(picture.seconds);
    if (!isShown()) throw std::runtime_error(picture.Name() + " doesn't stay open");
}

}  // namespace client
