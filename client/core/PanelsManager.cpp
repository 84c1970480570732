/*
 * Decides which panels the player sees: it turns game states, events and requests from other code
 * into opened, closed or refreshed panels, and keeps the menus around them in step. The static
 * methods find the manager as a service that `Awake` registers, so requests have no effect before
 * that. The base class holds the stack of panels, and calls the overridden methods when a panel
 * loads or the order changes. Rewards wait in routines until the way is free, and a restart of the
 * game discards those that are still waiting.
 */
#include "client/core/PanelsManager.h"

#include "client/core/IBattleLoadingTimer.h"
#include "client/core/IFirstTutorial.h"
#include "client/core/NewLevels.h"
#include "client/core/PanelConfigs.h"
#include "client/core/PeopleLookup.h"
#include "client/core/PlatformAccounts.h"
#include "client/core/RollResultEventData.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/motion/tween/Tweens.h"
#include "framework/console/IConsoleWindow.h"
#include "framework/core/Bind.h"
#include "framework/services/reports/BugReporterScreen.h"
#include "framework/ui/PanelsManagerCode.h"
#include "framework/ui/TutorialManager.h"
#include "game/actions/Gameplay.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/BattleMove.h"
#include "game/model/ControlNodes.h"
#include "game/model/Events.h"
#include "game/model/Player.h"
#include "game/model/Rewards.h"
#include "game/rules/DeepLinks.h"

// Compiles the members of the base template for these two types here, with the definitions from
// PanelsManagerCode.h.
template class framework::PanelsManager<client::PanelType, client::GamePanelSettings>;

namespace client {

using framework::MakeConfig;
using framework::ValueOf;
using game::model::GameState;
using game::model::RollSlotType;

namespace {

/// How long the menus take to fade in or out. Screens take at least as long to appear.
constexpr float FADE_SECONDS = 0.15f;

}  // namespace

// The three nodes aren't required, so the code below has to check each of them before use.
void PanelsManager::Describe(engine::Descriptor<PanelsManager>& d) {
    d.Base<framework::PanelsManager<PanelType, GamePanelSettings>>();
    d.Fields<&PanelsManager::_topMenu, &PanelsManager::_bottomMenu, &PanelsManager::_chatNotifier>();
}

void PanelsManager::Show(PanelType panelType) {
    Open(panelType, {});
}

// Skips the checks in `Open`: here, neither the first tutorial nor a pending choice of a guild
// stops the panel.
void PanelsManager::ShowWhenReady(PanelType panelType, Config config) {
    if (auto* const manager = GameServices::GetService<PanelsManager>())
        manager->ShowPanelAfterLoading(panelType, std::move(config));
}

// Returns without waiting for the popup. A routine on the manager opens it when its turn has come.
void PanelsManager::ShowRewards(RewardsPopupConfig config) {
    if (auto* const manager = GameServices::GetService<PanelsManager>())
        manager->StartRoutine(manager->ShowRewardsInTurn(MakeConfig(std::move(config))));
}

// Each check can settle the request: the first tutorial may block the panel, a pending choice of a
// guild may take its place, and a screen that is already open may only need to be uncovered.
// `config` is moved in the last step and not before, because `TryUncover` still reads it.
void PanelsManager::Open(PanelType panelType, Config config) {
    const auto* const tutorial = GameServices::GetService<IFirstTutorial>();
    if (tutorial && tutorial->BlocksPanel(panelType)) return;
    auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return;
    if (manager->TryShowChoiceInstead(panelType) || manager->TryUncover(panelType, config)) return;
    manager->ShowPanel(panelType, std::move(config));
}

// The list begins with the frontmost panel, so a panel counts as covered unless it comes first.
// While something is loading, the answer is yes for every panel. With an empty list and nothing
// loading, it is no.
bool PanelsManager::IsCovered(PanelType panel) {
    const auto* const manager = GameServices::GetService<PanelsManager>();
    if (!manager) return false;
    const std::vector<PanelType> open = manager->CurrentPanels();
    return manager->IsLoadingPanel() || (!open.empty() && open.front() != panel);
}

// An empty list doesn't prove that nothing is shown: the first panel then still counts as open if
// its node is active.
bool PanelsManager::IsOpen(PanelType type) const {
    const std::vector<PanelType> open = CurrentPanels();
    return open.empty() ? type == FirstPanel() && IsActive(type) : std::ranges::count(open, type) > 0;
}

// Closes panels from the top of the stack, but never `Main`, however large `amount` is. With Main,
// Guild and Confirm on the stack, an amount of 5 closes Confirm and Guild and then stops. The
// stack is read again in each pass because closing changes it.
void PanelsManager::Close(int amount) {
    if (auto* const log = Log()) log->Info(framework::SafeFormat("closing panels count: {0}", amount));
    for (; amount > 0; --amount) {
        const std::vector<PanelType> stack = BackStack();
        if (stack.empty() || stack.back() == PanelType::Main) return;
        ClosePanel(stack.back());
    }
}

void PanelsManager::OnEvent(const game::model::GameStateEventData& event) {
    switch (event.state) {
        case GameState::Startup:
            if (auto* const log = Log()) log->Info("closing all panels");
            ForceCloseAllPanels();
            // Makes rewards that were requested before this start outdated: `ShowRewardsInTurn`
            // compares the count before it opens its popup.
            ++_starts;
            return ShowPanelAfterLoading(PanelType::Loading);
        case GameState::CreatePlayer:
            return CreatePlayer();
        case GameState::PlayerLoggedIn:
            return ShowFirstScreen();
        case GameState::UpdateRequired:
            // In this state, the event's `error` carries the minimum version.
            return ShowStateScreen(PanelType::GameUpdateRequired,
                                   MakeConfig(GameUpdateRequiredPanelConfig{.minVersion = event.error}));
        case GameState::Maintenance:
            return ShowStateScreen(PanelType::ServerMaintenance);
        default:
            return;
    }
}

// Goes through all names in the table instead of the stack, so an active panel is reached wherever
// it is. The cast gives null for a type without a panel as well as for a panel that isn't a
// `GamePanel`.
void PanelsManager::OnEvent(const game::model::RefreshDataEventData&) {
    for (const auto& [name, type] : engine::EnumNames<PanelType>::VALUES) {
        auto* const panel = dynamic_cast<GamePanel*>(FindCurrentPanel(type));
        if (!panel || !panel->Owner().IsActiveSelf()) continue;
        if (auto* const log = Log()) log->Info(framework::SafeFormat("refreshing panel data: {0}", name));
        panel->RequestRefreshedData();
    }
}

void PanelsManager::OnEvent(const RollResultEventData& roll) {
    if (roll.rewardType == RollSlotType::Gift) ShowPanelAfterLoading(PanelType::GiftSend);
}

// Restarts the game when the player has been kicked out of the guild. The guild's number must be
// present and 0; a missing one isn't taken as "no guild". During loading no restart is needed,
// since `ShowFirstScreen` chooses the GuildKicked panel for such a player.
void PanelsManager::OnEvent(const game::model::Player& player) {
    const bool hasNoGuild = player.guildId && player.guildId->Value() == 0;
    auto* const localData = GameServices::LocalData();
    if (!hasNoGuild || !player.WasKickedFromGuild() || !localData) return;
    // The GuildKicked panel may be covered by a screen that the player has opened from it, but is then still
    // on the stack.
    if (IsActive(PanelType::Loading) || GetLastSettings(PanelType::GuildKicked).first) return;
    if (!localData->HasToken()) return;
    if (auto* const log = Log()) log->Info("restarting the game because of guild kicked out you");
    if (auto* const game = GameServices::Gameplay()) game->gameActions.Restart();
}

void PanelsManager::OnEvent(const game::model::DeepLinkEnergy& energy) {
    auto* const data = GameServices::Writable();
    // A missing status doesn't refuse the gift. Only one that is present and not correct does.
    const bool isRefused = data && data->deepLinkStatus && !data->deepLinkStatus->IsCorrect();
    if (GameServices::IsAnyTutorialActive() || isRefused || energy.Value() <= 0) return;
    auto* const localization = GameServices::Localization();
    game::model::ItemConfigs rewards{
        std::make_shared<game::model::EnergyItemConfig>(static_cast<std::uint64_t>(energy.Value()))};
    ShowRewards({.rewards = std::move(rewards),
                 .label = localization ? localization->Translate("T_SPECIAL_GIFT") : ""});
    // Cleared only after the popup has been requested, so the early return above leaves a gift in
    // place, for instance during a tutorial. `rewards` already has its own copy of the amount.
    if (data && data->deepLinkEnergy) data->deepLinkEnergy->Clear();
    if (data && data->deepLinkStatus) data->deepLinkStatus->Clear();
}

// Reports only links that are used or expired. If both apply, the message is that the gift was
// already received.
void PanelsManager::OnEvent(const game::model::DeepLinkStatus& status) {
    auto* const localization = GameServices::Localization();
    if (!localization || (!status.IsUsed() && !status.IsExpired())) return;
    game::model::RaiseEvent<game::model::ErrorEventData>(
        localization->Translate(status.IsUsed() ? "I_LINK_GIFT_ALREADY_RECEIVED" : "I_LINK_GIFT_EXPIRED"));
}

// The handler for `DeepLinkEnergy` ignores gifts while a tutorial is active, so the links are sent
// when one stops.
void PanelsManager::OnEvent(const game::model::TutorialStoppedEventData&) {
    if (auto* const links = GameServices::GetService<game::DeepLinks>()) links->SendDeepLinks();
}

void PanelsManager::Awake() {
    framework::PanelsManager<PanelType, GamePanelSettings>::Awake();
    GameServices::AddService<PanelsManager>(this);
    // Added before `Listen`, so that the new level of a roll opens before its gift.
    Owner().Add<NewLevels>();
    Listen(this);
    PanelClosedEvent().Subscribe<&PanelsManager::OnPanelClosed>(this);
}

// Only the loading of a battle is timed, and only if there is a timer.
void PanelsManager::OnStartPanelLoading(PanelType type, bool inCache) {
    auto* const timer = GameServices::GetService<IBattleLoadingTimer>();
    if (type == PanelType::Battle && timer) timer->BeginBattleLoading(inCache);
}

void PanelsManager::OnEndPanelLoading(PanelType type) {
    auto* const timer = GameServices::GetService<IBattleLoadingTimer>();
    if (type == PanelType::Battle && timer) timer->EndBattleLoading();
}

// A screen decides about all three pieces, while a popup can only add to them. If a popup shows
// just the top menu, the bottom menu stays as the screen has left it.
void PanelsManager::AdditionalConfiguration(const GamePanelSettings& settings) {
    for (const auto& [node, isShown] : GetChrome())
        // A popup doesn't hide the menus that its screen shows.
        if (node && (settings.isFullScreen || settings.*isShown)) Fade(*node, settings.*isShown);
}

// `currentOrder` runs from back to front. Take a screen that shows all three pieces and, above it,
// a popup that shows only the top menu. The result, from the back, is: screen, chat notifier,
// bottom menu, popup, top menu.
void PanelsManager::AdditionalSorting(std::span<Panel* const> currentOrder) {
    if (currentOrder.empty()) return;
    std::vector<engine::Node*> order;
    const auto moveToTop = [&order](const engine::Ref<engine::Node>& node) {
        if (!node) return;
        std::erase(order, node.Get());
        order.push_back(node.Get());
    };
    const auto chrome = GetChrome();
    // The pieces go in first, so that one that no open panel shows ends up behind all panels.
    for (const auto& piece : chrome) moveToTop(piece.node);
    // Each menu is placed directly in front of the frontmost panel that shows it. If a new screen doesn't
    // show it, the menu fades out behind that screen.
    for (const Panel* const panel : currentOrder) {
        moveToTop(&panel->Owner());
        for (const auto& [node, isShown] : chrome)
            if (panel->Settings().*isShown) moveToTop(node);
    }
    // Moving the nodes to the end one after the other leaves them in exactly this order, with the
    // last one in front.
    for (engine::Node* const node : order) node->SetAsLastSibling();

    // One panel that locks the top menu is enough, even if others are in front of it. The state is
    // set anew at each sorting, so the lock ends with the first one in which no panel asks for it.
    if (auto* const topMenu = _topMenu ? _topMenu->Get<engine::CanvasGroup>() : nullptr)
        topMenu->SetInert(std::ranges::any_of(
            currentOrder, [](const Panel* panel) { return panel->Settings().locksTopMenu; }));
}

// The answer comes after this method has returned, so the callback is moved into the lambda. If
// the player says no, nothing is called.
void PanelsManager::AskToCloseTheGame(std::function<void()> onClose) {
    const auto answer = [onClose = std::move(onClose)](bool isSure) {
        if (isSure) onClose();
    };
    Show(PanelType::Confirm,
         ConfirmPanelConfig{.translationTag = "T_EXIT_GAME_WARNING", .onConfirm = answer, .isGoodbye = true});
}

bool PanelsManager::AndroidBackButtonCanBeUsed() {
    // The bug reporter and the console are in front of all panels, so the key is meant for them.
    if (GameServices::GetService<framework::BugReporterScreen>()) return false;
    if (GameServices::GetService<framework::IConsoleWindow>()) return false;
    // Without the tutorial service, it isn't known whether a tutorial is active, so the key stays
    // off.
    return GameServices::GetService<framework::ITutorialStatus>() && !GameServices::IsAnyTutorialActive();
}

// The order matters to `AdditionalSorting`: among pieces shown by the same frontmost panel, later
// entries are placed further in front, so the bottom menu is in front of the other two.
auto PanelsManager::GetChrome() const -> std::array<Chrome, 3> {
    return {{{_chatNotifier, &GamePanelSettings::showsChatNotifier},
             {_topMenu, &GamePanelSettings::showsTopMenu},
             {_bottomMenu, &GamePanelSettings::showsBottomMenu}}};
}

// A piece that disappears stays active until its fade has ended. Without a canvas group there is
// nothing to fade, so the piece is switched at once.
void PanelsManager::Fade(engine::Node& piece, bool isShown) {
    auto* const group = piece.Get<engine::CanvasGroup>();
    if (!group || (!isShown && !piece.IsActiveSelf())) return piece.SetActive(isShown);
    // Otherwise, an earlier fade-out could end after this call and hide a piece that should be
    // shown again.
    engine::tween::KillAll(*group);
    // Only a hidden piece starts from zero. One that is still fading out continues from its
    // current alpha, so it doesn't flicker.
    if (!piece.IsActiveSelf()) group->SetAlpha(0);
    piece.SetActive(true);
    engine::tween::Alpha(*group, isShown ? 1 : 0, FADE_SECONDS).OnComplete(&piece, [&piece, isShown] {
        piece.SetActive(isShown);
    });
}

// Closes the panels in front of a screen and sets it up with the new configuration, instead of
// opening it a second time. With Confirm in front of Guild, a request for Guild closes one panel
// and reuses the other. If this returns false, nothing has changed and `Open` shows the panel as
// usual.
bool PanelsManager::TryUncover(PanelType screen, const Config& config) {
    Panel* const panel = FindCurrentPanel(screen);
    if (!panel || !panel->Settings().isFullScreen || IsLoadingPanel()) return false;
    // The player can return to such a screen later. It would then be set up with its old configuration, which
    // is still on the stack.
    if (panel->Settings().canBackToThisPanel) return false;
    const std::vector<PanelType> open = CurrentPanels();
    // The screen must be the backmost open panel. If it is also the only one and there is no new
    // configuration, there is nothing to uncover or set up.
    if (open.empty() || open.back() != screen || (open.size() == 1 && !config)) return false;
    Close(static_cast<int>(open.size()) - 1);
    panel->Setup(config, 0);
    return true;
}

// While the player still has to choose a guild, requests for these three panels lead back to that
// choice. It is pending as long as its configuration is on the stack. A result of true tells
// `Open` that the request is settled, even if the game restarts.
bool PanelsManager::TryShowChoiceInstead(PanelType type) {
    constexpr PanelType OF_MEMBERS[] = {PanelType::Main, PanelType::Guild, PanelType::GuildSearch};
    if (std::ranges::find(OF_MEMBERS, type) == std::end(OF_MEMBERS)) return false;
    const Config choice = GetLastSettings(PanelType::ChooseGuildPanelV2).first;
    const auto* const config = framework::ConfigAs<GuildSearchPanelConfig>(choice.get());
    // Without `showBottom`, a developer has opened the panel over the home screen, and the player doesn't
    // have to choose a guild.
    if (!config || !config->showBottom) return false;
    auto* const game = GameServices::Gameplay();
    // If a guild has accepted the player in the meantime, the game restarts as after joining.
    if (MyGuildId() != 0 && game)
        game->gameActions.Restart();
    else
        ShowPanel(PanelType::ChooseGuildPanelV2, choice);
    return true;
}

// The same popup can be on the stack more than once with different configurations. If an earlier
// one remains when the popup closes, it has to appear again. An entry without a configuration
// isn't restored.
void PanelsManager::OnPanelClosed(const Panel& panel) {
    const Config below = GetLastSettings(panel.Type()).first;
    if (below && !panel.Settings().isFullScreen) StartRoutine(RestorePopup(panel.Type(), below));
}

engine::Routine PanelsManager::RestorePopup(PanelType type, Config config) {
    // The panels manager is still closing the popup in this frame, so wait for the next one.
    co_await engine::NextFrame();
    Panel* const panel = FindCurrentPanel(type);
    // The popup may have been closed or opened with another configuration during that frame, and
    // `config` is then outdated.
    if (!panel || GetLastSettings(type).first != config) co_return;
    panel->FinishAnimation();
    panel->Setup(config, 0);
    panel->StartShowAnimation({}, true);
}

// Takes the configuration by value, because the routine continues after its caller has returned.
// Several routines can wait at once, and each checks again in every frame. If the game has started
// anew in the meantime, the popup is dropped.
engine::Routine PanelsManager::ShowRewardsInTurn(Config config) {
    const int start = _starts;
    while (IsLoadingPanel() || IsActive(PanelType::RewardsPopup)) co_await engine::NextFrame();
    if (start == _starts) ShowPanel(PanelType::RewardsPopup, config);
}

// For states in which the game can't go on, so a running tutorial is stopped before the screen
// takes the place of the others.
void PanelsManager::ShowStateScreen(PanelType type, Config config) {
    if (auto* const game = GameServices::Gameplay()) game->gameActions.StopTutorial();
    ShowPanelAlone(type, std::move(config));
}

void PanelsManager::CreatePlayer() {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    // The login continues only when the player has answered, so this question must not be skipped while
    // another panel is loading.
    const auto needConfirm = framework::Bind(this, [this](game::ResultCallback confirm) {
        // `confirm` receives the player's answer directly, so the login learns of a "no" as well
        // as a "yes".
        ShowPanelAfterLoading(PanelType::Confirm, MakeConfig(ConfirmPanelConfig{
                                                      .translationTag = "T_ACCOUNT_ALREADY_EXISTS_WARNING",
                                                      .onConfirm = std::move(confirm)}));
    });
    game->playerActions.CreatePlayer(SignedInAccounts(), needConfirm);
}

// Chooses the first panel after the login. Players with a guild get the usual first panel, those
// who were kicked out or whose data is missing get GuildKicked, and the others must choose a
// guild. `showBottom` marks that choice as required, which `TryShowChoiceInstead` relies on.
void PanelsManager::ShowFirstScreen() {
    const auto* const maintenance = GameServices::Data(&game::model::Root::maintenanceOn);
    if ((maintenance && maintenance->Value() > 0) || TryStartTutorial()) return;

    const auto* const player = GameServices::Data(&game::model::Root::player);
    if (player && ValueOf(player->guildId) != 0)
        ShowPanelAfterLoading(FirstPanel(), {}, FirstPanelTabIndex());
    else if (!player || player->WasKickedFromGuild())
        ShowPanelAfterLoading(PanelType::GuildKicked);
    else
        ShowPanelAfterLoading(PanelType::ChooseGuildPanelV2,
                              MakeConfig(GuildSearchPanelConfig{.showBottom = true}));
    // Not reached during maintenance or when a tutorial has started.
    if (auto* const links = GameServices::GetService<game::DeepLinks>()) links->SetLoggedIn(true);
}

// The checks come first, so that the first tutorial is created only if no other is active. If it
// doesn't start, the login goes on to an ordinary panel.
bool PanelsManager::TryStartTutorial() {
    auto* const tutorials = GameServices::TutorialManager();
    auto* const first = GameServices::GetService<IFirstTutorial>();
    return tutorials && first && !tutorials->IsAnyTutorialActive() &&
           tutorials->StartTutorial(first->Create());
}

// A panel can exist while its node is inactive, so finding it isn't enough.
bool PanelsManager::IsActive(PanelType type) const {
    const Panel* const panel = FindCurrentPanel(type);
    return panel && panel->Owner().IsActiveSelf();
}

}  // namespace client
