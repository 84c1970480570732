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

/// Shows the game's screens and popups, and the frame of menus around them. It also leads the player to the
/// screen that the state of the game asks for.
class PanelsManager final
    : public framework::PanelsManager<PanelType, GamePanelSettings>,
      public framework::ICustomService,
      public framework::Listens<game::model::GameStateEventData, game::model::RefreshDataEventData,
                                RollResultEventData, game::model::Player, game::model::DeepLinkEnergy,
                                game::model::DeepLinkStatus, game::model::TutorialStoppedEventData> {
public:
    static void Describe(engine::Descriptor<PanelsManager>& d);

    /// The way for all screens. Does nothing while there is no manager, or when it would lead out of the
    /// first tutorial.
    static void Show(PanelType panelType);
    /// With the panel's own configuration, such as `ConfirmPanelConfig{.translationTag = "T_SURE"}`.
    template <class TConfig>
    static void Show(PanelType panelType, TConfig config) {
        Open(panelType, framework::MakeConfig(std::move(config)));
    }
    /// For what the player must get to see: while another panel loads, it waits for that one.
    static void ShowWhenReady(PanelType panelType, Config config = {});
    /// There is one popup for them, so it waits for the rewards that are being shown.
    static void ShowRewards(RewardsPopupConfig config);
    /// The panel, if it is switched on. Else null.
    template <class T>
    static T* GetShowedPanel(PanelType panelType) {
        const auto* const manager = GameServices::GetService<PanelsManager>();
        Panel* const panel = manager ? manager->FindCurrentPanel(panelType) : nullptr;
        return panel && panel->Owner().IsActiveSelf() ? dynamic_cast<T*>(panel) : nullptr;
    }

    /// Whether something lies above the panel, such as the celebration of a new level, or is about to:
    /// closing the panel would take that along.
    static bool IsCovered(PanelType panel);
    /// Whether it is the present screen or a popup over that. One that is on its way out isn't.
    bool IsOpen(PanelType type) const;
    /// So many panels from the top, but not the main one.
    void Close(int amount);
    /// How often the game has started over. A popup that was already waiting before the latest start must not
    /// open.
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
    /// A piece of the frame around the panels.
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

    /// Later ones are drawn above earlier ones.
    std::array<Chrome, 3> GetChrome() const;
    /// In or out, from where it is. It ends switched on or off.
    static void Fade(engine::Node& piece, bool isShown);

    static void Open(PanelType panelType, Config config);
    /// Whether it is the present screen, and lay under popups or has to show something else now. The popups
    /// are gone then, and it shows what was asked for.
    bool TryUncover(PanelType screen, const Config& config);
    /// Who has come to the choice of a guild finds it in the place of home and of all that is about guilds,
    /// until there is a guild.
    bool TryShowChoiceInstead(PanelType type);
    void OnPanelClosed(const Panel& panel);
    /// A popup exists once, however often it is open: the opening below gets it back.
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
