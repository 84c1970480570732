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

/// Owns the game's screens and popups. Panels that aren't in the scene from the start are created on first
/// use and kept. A stack of the opened panels determines which are visible, in which order they are drawn and
/// where the back key leads.
///
/// Each game derives its own manager from this class. The source file that instantiates the class template
/// includes PanelsManagerCode.h.
template <class TPanelType, class TPanelSettings>
class PanelsManager : public engine::Component, public IEventListener<TabSwitchedDataSet<TPanelType>> {
public:
    using Panel = GamePanel<TPanelType, TPanelSettings>;
    using Config = std::shared_ptr<const PanelConfig>;

    static void Describe(engine::Descriptor<PanelsManager>& d);

    /// A panel that is used for the first time must be loaded, and usually appears in a later frame. Until
    /// then, further calls are ignored.
    void ShowPanel(TPanelType type, Config config = {}, int tabIndex = 0);
    /// Also closes the popups above the panel. The last panel stays open, and so does a screen that another
    /// screen covers.
    void ClosePanel(TPanelType typeToClose);
    /// Closes all panels without animations and drops all pending requests.
    void ForceCloseAllPanels();

    bool IsLoadingPanel() const { return _isLoadingPanel; }
    /// Null if the panel hasn't been created yet.
    Panel* FindCurrentPanel(TPanelType type) const;
    /// The configuration that the panel was last opened with, and its latest tab; null and 0 if it isn't on
    /// the stack.
    std::pair<Config, int> GetLastSettings(TPanelType panelType) const;
    /// The types of all panels on the stack, from bottom to top.
    std::vector<TPanelType> BackStack() const;
    /// The popups over the current screen from top to bottom, followed by the screen itself. Can be empty
    /// while the home panel is on screen.
    std::vector<TPanelType> CurrentPanels() const;

    /// The home panel and its main tab. While the home panel shows that tab, it doesn't have to be on the
    /// stack.
    TPanelType FirstPanel() const { return _firstPanel; }
    int FirstPanelTabIndex() const { return _firstPanelTabIndex; }
    bool IsFirstPanel(TPanelType panelType, int tabIndex) const;

    WeakEvent<Panel>& PanelOpenedEvent() { return _panelOpenedEvent; }
    WeakEvent<Panel>& PanelClosedEvent() { return _panelClosedEvent; }

    /// Null if the services aren't available.
    ILogger* Log();
    void PrintStack();

    void OnEvent(const TabSwitchedDataSet<TPanelType>& tabInfo) override;

protected:
    void Awake() override;
    void Update() override;

    /// Like `ShowPanel`, but queues the request while another panel is loading instead of ignoring it. For
    /// panels that the player must not miss.
    void ShowPanelAfterLoading(TPanelType type, Config config = {}, int tabIndex = 0);
    /// Replaces everything: drops all pending requests at once, and closes all open panels when this one has
    /// loaded.
    void ShowPanelAlone(TPanelType type, Config config = {});

    /// `OnStartPanelLoading` is called when a request begins, and `OnEndPanelLoading` when it has ended, even
    /// if the panel isn't shown. `inCache` is true if the panel already existed.
    virtual void OnStartPanelLoading(TPanelType /*type*/, bool /*inCache*/) {}
    virtual void OnEndPanelLoading(TPanelType /*type*/) {}
    /// Called with the settings of the panel that is now on top.
    virtual void AdditionalConfiguration(const TPanelSettings& settings) = 0;
    /// Called after the panels have been sorted. `currentOrder` contains those on the stack and the popups
    /// that are still closing, from bottom to top.
    virtual void AdditionalSorting(std::span<Panel* const> currentOrder) = 0;
    /// Called when the back key is pressed and there is nothing to go back to. `onClose` quits the game.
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
    bool IsOnStack(TPanelType type) const;
    /// Finishes all panel animations, so that the next screen starts from a settled state.
    void FinishAnimations();
    void EnsureFirstPanelOnStack(TPanelType type);
    /// Closes the panels that a new screen replaces. Returns the screen that it covers, or null.
    Panel* ClosePanelsBelow(const Panel& newPanel, bool isFirstPanel);
    /// `covered` is the screen to deactivate when the panel's show animation has finished; it may be null.
    void ShowPanelInternal(Panel& panel, engine::Ref<Panel> covered);
    void EndEditingBelow(const Panel& panel);
    void ClosePanelInternal(Panel& panel);
    void PopDownTo(Panel& panel);
    /// Shows an earlier screen again, unless it has been removed from the stack while other panels were
    /// closed.
    void ReturnTo(const PanelStackData& entry, Panel& closedPanel);
    /// Deactivates a screen that is now covered or closed, unless the player has already gone back to it.
    void SwitchOffCovered(Panel& panel);

    void SortPanels();
    void UpdatePanelsVisibility();
    /// Removes the home panel's tabs from the stack, and everything below them. The panels above stay open
    /// and can still be closed.
    void RemoveFirstPanelTabs();
    void AddTabSwitch(Panel& panel, Config config, int tabIndex);

    /// Reports exceptions instead of passing them on: one faulty panel must not leave the player with an
    /// empty screen.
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
    /// The request for the panel that is loading. Empty if it has been dropped in the meantime.
    std::optional<Request> _loadingRequest;
    std::deque<Request> _waitingRequests;

    std::unique_ptr<ILogger> _logger;
    WeakEvent<Panel> _panelOpenedEvent;
    WeakEvent<Panel> _panelClosedEvent;
};

}  // namespace framework
