#include "client/app/PanelPictures.h"

#include <chrono>
#include <stdexcept>
#include <thread>

#include "client/core/PanelConfigs.h"
#include "client/core/PanelsManager.h"
#include "game/model/Events.h"

namespace client {
namespace {

constexpr float FRAME_SECONDS = 1.0f / 60;
constexpr std::chrono::seconds LONGEST_WAIT(30);

constexpr PanelPicture PICTURES[] = {
    // Start and maintenance
    {PanelType::Loading, "",
     [] { game::model::RaiseEvent<game::model::GameStateEventData>(game::model::GameState::Startup); }},

    // Alerts and questions

    // The top bar and rewards

    // Account and settings
    {PanelType::Settings},
    {PanelType::LanguagePanel},
    {PanelType::AccountManagement},
    {PanelType::ChangePlayerName},
    {PanelType::EditPlayer},

    // Guild

    // Home
    {PanelType::Main},
};

bool IsShown(PanelType type) {
    return PanelsManager::GetShowedPanel<GamePanel>(type);
}

/// The server lives in real time.
bool WaitFor(const std::function<bool()>& condition, const LetPass& letPass) {
    const auto end = std::chrono::steady_clock::now() + LONGEST_WAIT;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        letPass(FRAME_SECONDS);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

/// In few frames, so that the server hardly gets on meanwhile.
void Settle(const LetPass& letPass) {
    for (int i = 0; i < 5; ++i) letPass(0.3f);
}

}  // namespace

std::string PanelPicture::Name() const {
    return std::string(engine::EnumName(type)) + (name.empty() ? "" : "-" + std::string(name));
}

std::span<const PanelPicture> PanelPictures() {
    return PICTURES;
}

void GoHome(const LetPass& letPass) {
    const auto hasStarted = [] { return !IsShown(PanelType::Loading); };
    if (!WaitFor(hasStarted, letPass)) throw std::runtime_error("the game doesn't start; is there a server?");
    PanelsManager::Show(PanelType::Main);
    const auto isHome = [] { return IsShown(PanelType::Main); };
    if (!WaitFor(isHome, letPass)) throw std::runtime_error("there is no way home");
    Settle(letPass);
}

void Open(const PanelPicture& picture, const LetPass& letPass) {
    if (picture.open)
        picture.open();
    else
        PanelsManager::Show(picture.type);
    const auto isShown = [&picture] { return IsShown(picture.type); };
    if (!WaitFor(isShown, letPass)) throw std::runtime_error(picture.Name() + " doesn't appear");
    Settle(letPass);
    if (!isShown()) throw std::runtime_error(picture.Name() + " doesn't stay");
}

}  // namespace client
