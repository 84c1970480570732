#pragma once

#include <array>

#include "client/core/BattleScreenEvents.h"
#include "client/core/GamePanel.h"
#include "client/core/GameServices.h"
#include "framework/ui/PanelsManager.h"
#include "game/model/Events.h"

extern template class framework::PanelsManager<client::PanelType, client::GamePanelSettings>;

namespace game::model {
class DeepLinkEnergy;
class DeepLinkStatus;
class LevelUpRewards;
class Player;
}  // namespace game::model

namespace client {

/// Shows the game's screens and popups, and the frame of menus around them. It also leads the player to the
/// screen that the state of the game asks for.
class PanelsManager final : public framework::PanelsManager<PanelType, GamePanelSettings>,
                            public framework::ICustomService,
                            public framework::IEventListener<game::model::GameStateEventData>,
                            public framework::IEventListener<game::model::LevelUpRewards>,
                            public framework::IEventListener<game::model::RefreshDataEventData>,
                            public framework::IEventListener<RollResultEventData>,
                            public framework::IEventListener<game::model::Player>,
                            public framework::IEventListener<game::model::DeepLinkEnergy>,
                            public framework::IEventListener<game::model::DeepLinkStatus>,
                            public framework::IEventListener<game::model::TutorialStoppedEventData> {
public:
    static void Describe(engine::Descriptor<PanelsManager>& d);

    /// The way for all screens. Does nothing while there is no manager.
    static void Show(PanelType panelType, Config config = {});
    /// The panel, if it is switched on. Else null.
    template <class T>
    static T* GetShowedPanel(PanelType panelType) {
        const auto* const manager = GameServices::GetService<PanelsManager>();
        Panel* const panel = manager ? manager->FindCurrentPanel(panelType) : nullptr;
        return panel && panel->Owner().IsActiveSelf() ? dynamic_cast<T*>(panel) : nullptr;
    }

    /// So many panels from the top, but not the main one.
    void Close(int amount);

    using framework::PanelsManager<PanelType, GamePanelSettings>::OnEvent;
    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::LevelUpRewards& rewards) override;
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
    void OnDestroy() override;

    void OnStartPanelLoading(PanelType type, bool inCache) override;
    void OnEndPanelLoading(PanelType type) override;
    void AdditionalConfiguration(const GamePanelSettings& settings) override;
    void AdditionalSorting(std::span<Panel* const> currentOrder) override;
    void AskToCloseTheGame(std::function<void()> onClose) override;
    bool AndroidBackButtonCanBeUsed() override;

    /// Later ones are drawn above earlier ones.
    std::array<Chrome, 3> GetChrome() const;

    void ShowStateScreen(PanelType type, Config config = {});
    void CreatePlayer();
    void ShowFirstScreen();
    static bool TryStartTutorial();
    static void ShowLevelUp();
    bool IsActive(PanelType type) const;

    engine::Ref<engine::Node> _topMenu;
    engine::Ref<engine::Node> _bottomMenu;
    engine::Ref<engine::Node> _chatNotifier;
};

}  // namespace client
