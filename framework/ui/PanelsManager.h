#pragma once

#include <deque>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "framework/core/IEventListener.h"
#include "framework/ui/GamePanel.h"
#include "framework/ui/PanelsPrefabSettings.h"
#include "framework/ui/TabSwitchedDataSet.h"

namespace framework {

/// Owns all screens and popups. It makes each from its template when it is first asked for and keeps it, and
/// it remembers in a stack what the player has opened: that decides what is seen, what is drawn above what
/// and where the back key leads.
///
/// A game derives its own. The file that instantiates the template includes PanelsManagerCode.h.
template <class TPanelType, class TPanelSettings>
class PanelsManager : public engine::Component, public IEventListener<TabSwitchedDataSet<TPanelType>> {
public:
    using Panel = GamePanel<TPanelType, TPanelSettings>;
    using Config = std::shared_ptr<const PanelConfig>;

    static void Describe(engine::Descriptor<PanelsManager>& d);

    /// A panel that is used for the first time appears in a later frame. Until then all further requests are
    /// dropped.
    void ShowPanel(TPanelType type, Config config = {}, int tabIndex = 0);
    /// Closes what lies above it, too. The last panel stays.
    void ClosePanel(TPanelType typeToClose);
    /// At once, and forgets what is still loading.
    void ForceCloseAllPanels();

    bool IsLoadingPanel() const { return _isLoadingPanel; }
    /// Null when it has not been made yet.
    Panel* FindCurrentPanel(TPanelType type) const;
    /// What the panel was last opened with, if it is on the stack.
    std::pair<Config, int> GetLastSettings(TPanelType panelType) const;
    /// From the bottom to the top.
    std::vector<TPanelType> BackStack() const;
    /// The popups over the present screen from the top to the bottom, and then the screen.
    std::vector<TPanelType> PresentPanels() const;

    /// The home panel, and the tab on which it is at rest.
    TPanelType FirstPanel() const { return _firstPanel; }
    int FirstPanelTabIndex() const { return _firstPanelTabIndex; }
    bool IsFirstPanel(TPanelType panelType, int tabIndex) const;

    WeakEvent<Panel>& PanelOpenedEvent() { return _panelOpenedEvent; }
    WeakEvent<Panel>& PanelClosedEvent() { return _panelClosedEvent; }

    /// Null while there are no services.
    ILogger* Log();
    void PrintStack();

    void OnEvent(const TabSwitchedDataSet<TPanelType>& tabInfo) override;

protected:
    void Awake() override;
    void Update() override;

    /// For what the player must get to see: instead of being dropped it waits for the panel that is loading,
    /// and for those that have waited longer.
    void ShowPanelAfterLoading(TPanelType type, Config config = {}, int tabIndex = 0);
    /// In the place of all that is open or has been asked for: that goes when the panel is there.
    void ShowPanelAlone(TPanelType type, Config config = {});

    /// Around the search for a panel that is about to be shown. `inCache` when it exists already.
    virtual void OnStartPanelLoading(TPanelType /*type*/, bool /*inCache*/) {}
    virtual void OnEndPanelLoading(TPanelType /*type*/) {}
    /// With the settings of the panel that is on top from now on.
    virtual void AdditionalConfiguration(const TPanelSettings& settings) = 0;
    /// After the panels on the stack and the popups on their way out have been put in order, from the bottom
    /// to the top.
    virtual void AdditionalSorting(std::span<Panel* const> currentOrder) = 0;
    /// The back key was pressed where there is nothing to go back to.
    virtual void AskToCloseTheGame(std::function<void()> onClose) = 0;
    virtual bool AndroidBackButtonCanBeUsed() { return true; }

private:
    struct PanelStackData {
        TPanelType panelType;
        Config panelConfig;
        int tabIndex;
        engine::Ref<Panel> panel;
    };
    struct Request {
        TPanelType type;
        Config config;
        int tabIndex;
        bool isAlone = false;
    };

    void ShowAfterLoading(Request request);
    void ForgetRequests();
    void Resolve(Request request);
    static engine::Routine LoadPanel(engine::Ref<PanelsManager> manager, TPanelType type);
    Panel* Instantiate(const engine::Node& source);
    void FinishLoading(TPanelType type, Panel* panel);

    void ShowPanelFromLoadedPrefab(Panel& panel, const Request& request);
    /// Ends what still comes and goes, so that the next screen finds everything in its place.
    void FinishAnimations();
    void LayFirstPanelBelow(TPanelType type);
    /// Closes what a new screen replaces. Answers the screen that it covers.
    Panel* ClosePanelsBelow(const Panel& newPanel, bool isFirstPanel);
    /// The covered screen is switched off when the panel has come.
    void ShowPanelInternal(Panel& panel, engine::Ref<Panel> covered);
    void EndEditingBelow(const Panel& panel);
    void ClosePanelInternal(Panel& panel, std::function<void()> onClose = {});
    void PopDownTo(Panel& panel);
    /// Unless somebody has led the player elsewhere.
    void ReturnTo(const PanelStackData& entry, Panel& closedPanel);
    /// Unless the player has already gone back to it.
    void SwitchOffCovered(Panel& panel);

    void SortPanels();
    void UpdatePanelsVisibility();
    /// Forgets the home panel's tabs. What lies over it stays, and can be closed.
    void LetFirstPanelRest();
    void AddTabSwitch(Panel& panel, Config config, int tabIndex);

    /// Reports what fails and goes on: one faulty panel must not leave the player on an empty screen.
    template <class Act>
    static void Guard(std::string_view during, const engine::Object* context, Act&& act);
    static void Tell(const WeakEvent<Panel>& event, const Panel& panel);
    static bool CoversAll(const PanelStackData& entry);
    static bool IsFullScreen(const PanelStackData& entry);
    template <class... Args>
    void LogInfo(std::string_view format, const Args&... args);
    void LogError(std::string_view text, const std::vector<std::string>& additionalInfo = {});

    TPanelType _firstPanel{};
    int _firstPanelTabIndex = 0;
    PanelsPrefabSettings<TPanelType> _prefabs;
    engine::Ref<engine::Node> _panelsRoot;

    std::vector<engine::Ref<Panel>> _instantiatedPanels;
    std::vector<PanelStackData> _panelsStack;
    bool _isLoadingPanel = false;
    /// What to do with the panel that is loading.
    std::optional<Request> _loadingRequest;
    std::deque<Request> _waitingRequests;

    std::unique_ptr<ILogger> _logger;
    WeakEvent<Panel> _panelOpenedEvent;
    WeakEvent<Panel> _panelClosedEvent;
};

}  // namespace framework
