#pragma once

#include <array>

#include "client/core/GamePanel.h"
#include "client/core/GameServices.h"
#include "framework/core/Listens.h"
#include "framework/ui/PanelsManager.h"

extern template class framework::PanelsManager<client::PanelType, client::GamePanelSettings>;

namespace game::model {
class DeepLinkEnergy;
class DeepLinkStatus;
class Player;
struct GameStateEventData;
struct RefreshDataEventData;
struct TutorialStoppedEventData;
}  // namespace game::model

namespace client {

struct RewardsPopupConfig;
struct RollResultEventData;

/// Shows the game's screens and popups, and the menus around them. Also opens the screens that the game's
/// state requires, such as the first one after the login.
class PanelsManager final
    : public framework::PanelsManager<PanelType, GamePanelSettings>,
      public framework::ICustomService,
      public framework::Listens<game::model::GameStateEventData, game::model::RefreshDataEventData,
                                RollResultEventData, game::model::Player, game::model::DeepLinkEnergy,
                                game::model::DeepLinkStatus, game::model::TutorialStoppedEventData> {
public:
    static void Describe(engine::Descriptor<PanelsManager>& d);

    /// Opens a panel. Screens use this function to open each other. Does nothing if there is no manager,
    /// while another panel is loading, or if the panel would lead the player out of the first tutorial.
    static void Show(PanelType panelType);
    /// Opens a panel with its own configuration, such as `ConfirmPanelConfig{.translationTag = "T_SURE"}`.
    template <class TConfig>
    static void Show(PanelType panelType, TConfig config) {
        Open(panelType, framework::MakeConfig(std::move(config)));
    }
    /// Opens a panel that the player must not miss: if another panel is loading, this one opens afterwards.
    static void ShowWhenReady(PanelType panelType, Config config = {});
    /// Shows rewards in a popup. There is only one such popup: if it is already open, the new rewards wait
    /// until it has been closed.
    static void ShowRewards(RewardsPopupConfig config);
    /// The panel if it is active, otherwise null.
    template <class T>
    static T* GetShowedPanel(PanelType panelType) {
        const auto* const manager = GameServices::GetService<PanelsManager>();
        Panel* const panel = manager ? manager->FindCurrentPanel(panelType) : nullptr;
        return panel && panel->Owner().IsActiveSelf() ? dynamic_cast<T*>(panel) : nullptr;
    }

    /// Whether another panel is open in front of this one, such as the popup for a new level, or is being
    /// loaded. Closing this panel would also close those in front of it.
    static bool IsCovered(PanelType panel);
    /// Whether the panel is the current screen or a popup in front of it. False while it is closing.
    bool IsOpen(PanelType type) const;
    /// Closes up to `amount` panels, starting with the frontmost, but not the home screen.
    void Close(int amount);
    /// How often the game has started, including restarts. A popup that has been waiting since before the
    /// latest start must not open.
    int StartCount() const { return _starts; }

    using framework::PanelsManager<PanelType, GamePanelSettings>::OnEvent;
    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::RefreshDataEventData&) override;
    void OnEvent(const RollResultEventData& roll) override;
    void OnEvent(const game::model::Player& player) override;
    void OnEvent(const game::model::DeepLinkEnergy& energy) override;
    void OnEvent(const game::model::DeepLinkStatus& status) override;
    void OnEvent(const game::model::TutorialStoppedEventData&) override;

private:
    /// A menu next to the panels: the top bar, the bottom menu or the latest chat message.
    struct Chrome {
        engine::Ref<engine::Node> node;
        bool GamePanelSettings::*isShown;
    };

    void Awake() override;

    void OnStartPanelLoading(PanelType type, bool inCache) override;
    void OnEndPanelLoading(PanelType type) override;
    void AdditionalConfiguration(const GamePanelSettings& settings) override;
    void AdditionalSorting(std::span<Panel* const> currentOrder) override;
    void AskToCloseTheGame(std::function<void()> onClose) override;
    bool AndroidBackButtonCanBeUsed() override;

    /// In the order in which they are drawn, so that later ones are in front.
    std::array<Chrome, 3> GetChrome() const;
    /// Fades a menu in or out from its current opacity. Deactivates it when it has faded out.
    static void Fade(engine::Node& piece, bool isShown);

    static void Open(PanelType panelType, Config config);
    /// If `screen` is the current screen, closes the popups in front of it and sets it up with `config`
    /// instead of opening it again. Returns false if that isn't possible or has no effect.
    bool TryUncover(PanelType screen, const Config& config);
    /// While the player has to choose a guild, opens that choice instead of the home screen, the guild's page
    /// and the guild search. Returns false if the panel may open.
    bool TryShowChoiceInstead(PanelType type);
    void OnPanelClosed(const Panel& panel);
    /// There is only one instance of each popup, even if it was opened again while it was open. When the
    /// second opening ends, this function restores the first one.
    engine::Routine RestorePopup(PanelType type, Config config);
    engine::Routine ShowRewardsInTurn(Config config);
    void ShowStateScreen(PanelType type, Config config = {});
    void CreatePlayer();
    void ShowFirstScreen();
    static bool TryStartTutorial();
    bool IsActive(PanelType type) const;

    engine::Ref<engine::Node> _topMenu;
    engine::Ref<engine::Node> _bottomMenu;
    engine::Ref<engine::Node> _chatNotifier;
    int _starts = 0;
};

}  // namespace client
