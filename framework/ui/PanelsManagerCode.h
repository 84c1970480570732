/*
 * Loads, shows and closes panels and keeps the stack that decides what is visible. Each request
 * passes through `Resolve`, which takes an existing panel or loads its template; both ways end in
 * `FinishLoading` and, unless the request was dropped, in `ShowPanelFromLoadedPrefab`. Closing a
 * single panel goes through `PopDownTo`. Panels and listeners may open or close others from within
 * these calls, so the stack is brought up to date before any of them is notified, and loops that
 * call them run over copies.
 */
#pragma once

#include <algorithm>
#include <ranges>

#include "engine/canvas/Button.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/InputField.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/data/Template.h"
#include "engine/render/PictureStore.h"
#include "framework/core/FindService.h"
#include "framework/core/Format.h"
#include "framework/core/GameObjectExtensions.h"
#include "framework/core/ICoroutineRunner.h"
#include "framework/core/Logger.h"
#include "framework/core/ServiceLocator.h"
#include "framework/ui/PanelsManager.h"
#include "framework/ui/ResourceManager.h"

namespace framework {

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::Describe(engine::Descriptor<PanelsManager>& d) {
    d.Field("_firstPanel", &PanelsManager::_firstPanel);
    d.Field("_firstPanelTabIndex", &PanelsManager::_firstPanelTabIndex);
    d.Field("_prefabs", &PanelsManager::_prefabs);
    // Required because `Awake` and later calls use the root without a null check.
    d.Field("_panelsRoot", &PanelsManager::_panelsRoot).Required();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ShowPanel(TPanelType type, Config config, int tabIndex) {
    if (_isLoadingPanel)
        return LogInfo("loading panel, skipping request to show panel {0}", engine::EnumName(type));
    Resolve({type, std::move(config), tabIndex});
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ClosePanel(TPanelType typeToClose) {
    if (typeToClose == TPanelType()) return;
    // Counts entries, not panels: with two tabs of one panel on the stack, the size is 2 and
    // closing goes on. An empty stack gets past this line and is handled by `IsOnStack` below.
    if (_panelsStack.size() == 1) return LogInfo("last panel, not closing");
    const std::string_view name = engine::EnumName(typeToClose);
    Panel* const panel = FindCurrentPanel(typeToClose);
    if (!panel) return LogInfo("panel to close is null: {0}, neglecting close", name);
    // Created panels are kept after closing, so finding the panel doesn't mean that it is open.
    // `PopDownTo` needs it on the stack: looking for a popup that isn't there, it would remove
    // every entry.
    if (!IsOnStack(typeToClose))
        return LogInfo("panel to close is not on stack: {0}, neglecting close", name);
    LogInfo("closing panel: {0}", name);
    PopDownTo(*panel);
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ForceCloseAllPanels() {
    ForgetRequests();
    std::vector<engine::Ref<Panel>> open;
    const auto add = [&open](const engine::Ref<Panel>& panel) {
        if (panel && panel->Owner().IsActiveSelf()) open.push_back(panel);
    };
    for (const PanelStackData& entry : std::views::reverse(_panelsStack)) add(entry.panel);
    // The home panel on its main tab and panels that are still closing can be on screen without being on the
    // stack.
    std::ranges::for_each(_instantiatedPanels, add);
    // Cleared before the first panel is deactivated, so that a listener that opens a panel starts
    // from an empty stack and its entry isn't lost.
    _panelsStack.clear();
    // A panel can be in `open` twice, as the stack and the list of created panels overlap. The
    // event is raised only when `ChangeActive` returns true.
    for (const engine::Ref<Panel>& panel : open)
        if (panel && GameObjectExtensions::ChangeActive(&panel->Owner(), false))
            Tell(_panelClosedEvent, *panel);
    PrintStack();
}

template <class TPanelType, class TPanelSettings>
auto PanelsManager<TPanelType, TPanelSettings>::FindCurrentPanel(TPanelType type) const -> Panel* {
    // Finds closed panels, too, because they stay in this list. References to panels that no
    // longer exist are skipped.
    for (const engine::Ref<Panel>& panel : _instantiatedPanels)
        if (panel && panel->Type() == type) return panel.Get();
    return nullptr;
}

template <class TPanelType, class TPanelSettings>
auto PanelsManager<TPanelType, TPanelSettings>::GetLastSettings(TPanelType panelType) const
    -> std::pair<Config, int> {
    // A panel has one entry for each tab that was added to the stack, so the search starts at the
    // top. With entries for tab 0 and, above it, tab 2, the result is tab 2.
    for (const PanelStackData& entry : std::views::reverse(_panelsStack))
        if (entry.panelType == panelType) return {entry.panelConfig, entry.tabIndex};
    return {};
}

template <class TPanelType, class TPanelSettings>
std::vector<TPanelType> PanelsManager<TPanelType, TPanelSettings>::BackStack() const {
    std::vector<TPanelType> types;
    for (const PanelStackData& entry : _panelsStack) types.push_back(entry.panelType);
    return types;
}

template <class TPanelType, class TPanelSettings>
std::vector<TPanelType> PanelsManager<TPanelType, TPanelSettings>::CurrentPanels() const {
    std::vector<TPanelType> types;
    for (const PanelStackData& entry : std::views::reverse(_panelsStack)) {
        types.push_back(entry.panelType);
        // Screens further down are covered. For a stack of screen A, screen B and popup P, the
        // result is P, B.
        if (IsFullScreen(entry)) break;
    }
    return types;
}

template <class TPanelType, class TPanelSettings>
bool PanelsManager<TPanelType, TPanelSettings>::IsFirstPanel(TPanelType panelType, int tabIndex) const {
    return panelType == _firstPanel && tabIndex == _firstPanelTabIndex;
}

template <class TPanelType, class TPanelSettings>
ILogger* PanelsManager<TPanelType, TPanelSettings>::Log() {
    // Created on first use, since the services may not be ready earlier. Until they are, each call
    // tries again and returns null.
    if (!_logger && Services::Initialized()) _logger = Services::Log()->GetWrapper("PANELS");
    return _logger.get();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::PrintStack() {
    std::string text;
    for (const PanelStackData& entry : _panelsStack) {
        const Panel* const panel = entry.panel.Get();
        const auto flag = [panel](bool value) { return panel ? ToText(value) : "null"; };
        text += SafeFormat("{0} enabled: {1} visible: {2}\n", engine::EnumName(entry.panelType),
                           flag(panel && panel->Owner().IsActiveSelf()), flag(panel && panel->IsVisible()));
    }
    LogInfo("STACK:\n{0}", text);
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::OnEvent(const TabSwitchedDataSet<TPanelType>& tabInfo) {
    Panel* const panel = FindCurrentPanel(tabInfo.panelType);
    // This event arrives a frame late. If the panel has left the screen since then, its tab isn't added to
    // the stack.
    if (!panel || !panel->Owner().IsActiveSelf()) return;
    // Three cases: the home panel's main tab needs no entry, so its tabs are removed from the
    // stack. Another tab of the home panel is added without a configuration. Other panels get an
    // entry only if they are on the stack with a different tab.
    if (IsFirstPanel(tabInfo.panelType, tabInfo.tabIndex)) {
        RemoveFirstPanelTabs();
    } else if (tabInfo.panelType == _firstPanel) {
        AddTabSwitch(*panel, nullptr, tabInfo.tabIndex);
    } else {
        const auto [config, tabIndex] = GetLastSettings(tabInfo.panelType);
        // Entries of panels other than home always have a configuration, so null means that the
        // panel isn't on the stack. A switch from tab 0 to tab 2 adds an entry; a repeated event
        // for tab 2 adds none.
        if (config && tabIndex != tabInfo.tabIndex) AddTabSwitch(*panel, config, tabInfo.tabIndex);
    }
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::Awake() {
    if (Services::Initialized())
        Services::Core()->EventsHub().template Subscribe<TabSwitchedDataSet<TPanelType>>(this);
    _prefabs.Validate();
    // Takes over the panels that are in the scene from the start. The active ones go on the stack
    // in the order of the children, so the last active child is on top. Inactive ones are only
    // remembered, and get their settings when they are opened.
    for (int i = 0; i < _panelsRoot->ChildCount(); ++i) {
        Panel* const panel = _panelsRoot->Child(i).template Get<Panel>();
        if (!panel) continue;
        _instantiatedPanels.push_back(panel);
        if (!panel->Owner().IsActiveSelf()) continue;
        const auto config = std::make_shared<PanelConfig>();
        panel->GenerateSettings(config.get());
        _panelsStack.push_back({panel->Type(), config, 0, panel});
    }
    PrintStack();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::Update() {
    // On Android the back key arrives as Escape. On other platforms the key does nothing, except
    // in the editor.
    if constexpr (DeviceInfo::Platform != Platform::Android && !DeviceInfo::IsEditor) return;
    const auto& input = GetEngine().template Get<engine::EventSystem>();
    if (!input.WentDown(engine::Key::Escape) || !AndroidBackButtonCanBeUsed()) return;
    // With a second entry for another tab of the home panel, the size is 2, so the key goes to the
    // panel instead of asking to quit.
    const bool isHome = _panelsStack.size() == 1 && _panelsStack.front().panelType == _firstPanel;
    if (!_panelsStack.empty() && !isHome) {
        if (Panel* const top = _panelsStack.back().panel.Get()) top->OnAndroidBackButton();
        return;
    }
    // The player may answer much later, so the callback holds a reference that it can check
    // instead of `this`.
    AskToCloseTheGame([manager = engine::Ref<PanelsManager>(this)] {
        if (!manager) return;
        manager->LogInfo("closing game");
        manager->GetEngine().Quit();
    });
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ShowPanelAfterLoading(TPanelType type, Config config,
                                                                      int tabIndex) {
    ShowAfterLoading({type, std::move(config), tabIndex});
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ShowPanelAlone(TPanelType type, Config config) {
    ForgetRequests();
    ShowAfterLoading({.type = type, .config = std::move(config), .tabIndex = 0, .isAlone = true});
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ForgetRequests() {
    // A panel that is already loading isn't interrupted. It is still created and kept, but
    // `FinishLoading` finds no request and doesn't show it.
    _loadingRequest.reset();
    _waitingRequests.clear();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ShowAfterLoading(Request request) {
    if (_isLoadingPanel)
        _waitingRequests.push_back(std::move(request));
    else
        Resolve(std::move(request));
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::Resolve(Request request) {
    const TPanelType type = request.type;
    Panel* const panel = FindCurrentPanel(type);
    auto* const runner = FindService<ICoroutineRunner>();
    // Returns before `_isLoadingPanel` is set. Nothing would reset the flag without a runner, and
    // `ShowPanel` would ignore all later requests.
    if (!panel && !runner) return;
    _isLoadingPanel = true;
    // Kept in a member instead of being passed to the coroutine, so that `ForgetRequests` can drop
    // it during loading. `type` was copied earlier because the request is moved here.
    _loadingRequest = std::move(request);
    OnStartPanelLoading(type, panel != nullptr);
    if (panel)
        FinishLoading(type, panel);
    else
        runner->Run(LoadPanel(this, type));
}

// Runs over several frames, so the manager may be gone after each `co_await` and is checked again.
// As long as it exists, a missing path, a missing template or a failed creation leaves `panel`
// null and still leads to `FinishLoading`, which resets the loading state and goes on with the
// waiting requests.
template <class TPanelType, class TPanelSettings>
engine::Routine PanelsManager<TPanelType, TPanelSettings>::LoadPanel(engine::Ref<PanelsManager> manager,
                                                                     TPanelType type) {
    const std::string name(engine::EnumName(type));
    const std::string path = manager->_prefabs.GetPanelAssetPath(type);
    Panel* panel = nullptr;
    if (path.empty()) {
        manager->LogError("cannot find panel prefab resource path", {name});
    } else {
        manager->LogInfo("loading panel from resources: {0}", path);
        auto& resources = manager->GetEngine().template Get<engine::Resources>();
        const auto loading = resources.template TryLoadAsync<engine::Template>(path);
        co_await loading;
        if (!manager) co_return;
        const engine::TemplatePtr source = loading.Get();
        // Load the panel's pictures now, so that they don't delay its first frame.
        auto& pictures = manager->GetEngine().template Get<engine::PictureStore>();
        if (source) co_await pictures.Prepare(engine::PicturesBelow(source->Root()));
        if (!manager) co_return;
        if (source && source->Root().template Get<Panel>())
            Guard("Creating a panel", manager.Get(), [&] { panel = manager->Instantiate(source->Root()); });
        else
            manager->LogError("cannot find panel: " + name);
    }
    if (!panel) manager->LogError("Could not find panel of type: " + name);
    manager->FinishLoading(type, panel);
}

template <class TPanelType, class TPanelSettings>
auto PanelsManager<TPanelType, TPanelSettings>::Instantiate(const engine::Node& source) -> Panel* {
    Panel* const panel = ResourceManager::Instantiate(source, _panelsRoot.Get()).template Get<Panel>();
    // From now on `FindCurrentPanel` finds the panel, so later requests don't load it again.
    if (panel) _instantiatedPanels.push_back(panel);
    return panel;
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::FinishLoading(TPanelType type, Panel* panel) {
    // Both members are reset before the panel is shown, because its setup may already call
    // `ShowPanel`. With the flag still set that call would be ignored, and a later reset would
    // wipe out the new request.
    _isLoadingPanel = false;
    const auto request = std::exchange(_loadingRequest, std::nullopt);
    if (panel && request) {
        // The request has already been moved out of `_loadingRequest`, so `ForceCloseAllPanels`,
        // which drops the pending ones, doesn't affect it.
        if (request->isAlone) ForceCloseAllPanels();
        Guard("Showing a panel", panel, [&] { ShowPanelFromLoadedPrefab(*panel, *request); });
    }
    OnEndPanelLoading(type);
    // The panel that has just been shown may have requested another one.
    if (_isLoadingPanel || _waitingRequests.empty()) return;
    // Takes one request only. Its own `FinishLoading` takes the next, so with B and C waiting, C
    // starts after B has been dealt with.
    Request next = std::move(_waitingRequests.front());
    _waitingRequests.pop_front();
    Resolve(std::move(next));
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ShowPanelFromLoadedPrefab(Panel& panel,
                                                                          const Request& request) {
    // Comes first because the configuration can decide whether the panel is a screen or a popup,
    // and everything below depends on that.
    panel.GenerateSettings(request.config.get());
    const bool isFullScreen = panel.Settings().isFullScreen;
    const auto fromTop = std::views::reverse(_panelsStack);
    // A screen is compared with the topmost screen, whatever popups are above it; a popup only
    // with the top entry. On a stack of screen A and popups P and Q, a request for A or Q is
    // skipped, while P gets a second entry on top.
    const auto current = isFullScreen ? std::ranges::find_if(fromTop, IsFullScreen) : fromTop.begin();
    if (current != fromTop.end() && current->panelType == panel.Type()) {
        LogInfo("same panel {0}, skipping", engine::EnumName(panel.Type()));
        // A request for the home panel means that the player should see it, so close the popups above it.
        if (current == fromTop.begin() || !IsFirstPanel(panel.Type(), request.tabIndex)) return;
        // In this reversed view the previous element is the entry directly above the screen.
        // Closing down to it removes all popups and leaves the screen alone.
        if (Panel* const above = std::prev(current)->panel.Get()) PopDownTo(*above);
        return;
    }

    if (isFullScreen) FinishAnimations();
    panel.PrepareToShow();
    // Never null, as `OnEvent` takes a null configuration to mean that the panel isn't on the
    // stack.
    const Config config = request.config ? request.config : std::make_shared<PanelConfig>();
    // Has to come before the push, since it acts only on an empty stack.
    EnsureFirstPanelOnStack(panel.Type());
    _panelsStack.push_back({panel.Type(), config, request.tabIndex, &panel});
    // `SortPanels` places closing popups by comparing sibling indices. A panel that is used again
    // still has its old, low index, and such a popup would end up in front of it.
    panel.Owner().SetAsLastSibling();
    SortPanels();
    panel.SetCloseAction([manager = engine::Ref<PanelsManager>(this)](TPanelType type) {
        if (manager) manager->ClosePanel(type);
    });
    const bool isFirstPanel = IsFirstPanel(panel.Type(), request.tabIndex);
    engine::Ref<Panel> covered;
    // Held as a reference, because the setup below runs the panel's own code before `covered` is
    // used.
    if (isFirstPanel || isFullScreen) covered = ClosePanelsBelow(panel, isFirstPanel);
    AdditionalConfiguration(panel.Settings());
    Guard("Setting up a panel", &panel, [&] { panel.Setup(config, request.tabIndex); });
    // The panel may have closed itself while it was set up. Sort the panels again without it.
    if (!IsOnStack(panel.Type())) return SortPanels();
    ShowPanelInternal(panel, covered);
    PrintStack();
}

template <class TPanelType, class TPanelSettings>
bool PanelsManager<TPanelType, TPanelSettings>::IsOnStack(TPanelType type) const {
    return std::ranges::find(_panelsStack, type, &PanelStackData::panelType) != _panelsStack.end();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::FinishAnimations() {
    // Iterates over a copy, since the end of an animation can run code that creates panels.
    for (const engine::Ref<Panel>& panel : std::vector(_instantiatedPanels))
        if (panel) panel->FinishAnimation();
}

/// Adds the home panel to an empty stack if it is on screen. Otherwise the panel that opens over it would be
/// the last one on the stack, which can't be closed.
template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::EnsureFirstPanelOnStack(TPanelType type) {
    // The home panel itself is pushed by the caller. For a popup P over a home panel without an
    // entry, the stack becomes home, P, so `ClosePanel` can close P.
    if (!_panelsStack.empty() || type == _firstPanel) return;
    Panel* const home = FindCurrentPanel(_firstPanel);
    if (home && home->Owner().IsActiveSelf())
        _panelsStack.push_back({_firstPanel, std::make_shared<PanelConfig>(), _firstPanelTabIndex, home});
}

template <class TPanelType, class TPanelSettings>
auto PanelsManager<TPanelType, TPanelSettings>::ClosePanelsBelow(const Panel& newPanel, bool isFirstPanel)
    -> Panel* {
    // Panels may open and close others while they are being closed, so update the stack first.
    std::vector<engine::Ref<Panel>> below;
    // The new panel must already be on top of the stack. It can have older entries further down,
    // which are skipped here so that it doesn't close itself.
    for (const PanelStackData& entry : std::views::reverse(_panelsStack))
        if (entry.panel && entry.panel != &newPanel && std::ranges::find(below, entry.panel) == below.end())
            below.push_back(entry.panel);
    // Popups are never kept, and the home panel's main tab keeps nothing. `IsFullScreen` is false
    // for a null panel, so the access after it is valid.
    const auto isKept = [&](const PanelStackData& entry) {
        return !isFirstPanel && IsFullScreen(entry) && entry.panel->Settings().canBackToThisPanel;
    };
    // The last entry is the new panel and stays out of the removal. From screen A that can be
    // returned to, popup P, screen B that can't, and the new screen, only A and the new screen
    // remain.
    const auto end = _panelsStack.end() - 1;
    _panelsStack.erase(std::remove_if(_panelsStack.begin(), end, std::not_fn(isKept)), end);

    Panel* covered = nullptr;
    for (const engine::Ref<Panel>& panel : below) {
        if (!panel) continue;
        // Screens whose entries are kept are hidden, too. The list runs from top to bottom, so the
        // first screen in it is the one that was in front.
        ClosePanelInternal(*panel);
        if (!covered && panel && panel->Settings().isFullScreen) covered = panel.Get();
    }
    return covered;
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ShowPanelInternal(Panel& panel, engine::Ref<Panel> covered) {
    LogInfo("showing panel {0}", engine::EnumName(panel.Type()));
    EndEditingBelow(panel);
    const auto onShown = [manager = engine::Ref<PanelsManager>(this), covered] {
        if (!manager) return;
        if (covered) manager->SwitchOffCovered(*covered);
        manager->UpdatePanelsVisibility();
    };
    // If `StartShowAnimation` returns false, the final step is done here at once. The opened event
    // doesn't wait for the end of an animation.
    if (!panel.StartShowAnimation(onShown, false)) onShown();
    Tell(_panelOpenedEvent, panel);
}

/// Ends the editing of a text field that the panel covers. Otherwise the field would still receive keys, and
/// the on-screen keyboard would stay in front of the panel.
template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::EndEditingBelow(const Panel& panel) {
    for (engine::InputField* const field : _panelsRoot->template GetAllInChildren<engine::InputField>())
        if (field->IsEditing() && !field->Owner().IsBelow(panel.Owner())) field->DeactivateInputField();
}

// Hides the panel and tells the listeners, but doesn't touch the stack; callers must have removed
// or kept its entries before. An inactive panel is skipped, so its closed event isn't raised
// again.
template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ClosePanelInternal(Panel& panel) {
    if (!panel.Owner().IsActiveSelf()) return;
    const auto onHidden = [&panel, manager = engine::Ref<PanelsManager>(this)] {
        // A screen stays active until the next one has appeared.
        if (!panel.Settings().isFullScreen) panel.Owner().SetActive(false);
        if (manager) manager->SortPanels();
    };
    // Buttons that the panel has covered are now under the player's finger. Mark them as new, so that they
    // ignore taps that were meant for the panel.
    engine::Button::MarkAsNew(*_panelsRoot);
    if (!panel.StartHideAnimation(onHidden)) onHidden();
    Tell(_panelClosedEvent, panel);
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::PopDownTo(Panel& panel) {
    const bool isFullScreen = panel.Settings().isFullScreen;
    if (isFullScreen) FinishAnimations();
    // Panels may open others while they are being closed, so update the stack first.
    std::vector<engine::Ref<Panel>> closed;
    // For a popup, removes everything down to and including its adjoining entries: closing P from
    // A, O, P, Q leaves A, O. For a screen, goes on until another screen is on top, so closing B
    // from A, B, P leaves A. Several tabs of a panel are separate entries but are closed once.
    for (bool isFound = false; !_panelsStack.empty(); _panelsStack.pop_back()) {
        const PanelStackData& top = _panelsStack.back();
        const bool isPanel = top.panel == &panel;
        if (!isPanel && (isFullScreen ? IsFullScreen(top) : isFound)) break;
        isFound = isFound || isPanel;
        if (std::ranges::find(closed, top.panel) == closed.end()) closed.push_back(top.panel);
    }
    // Copied, because closing the panels can change the stack. For a screen the loop above stops
    // only at another screen, so the top entry is the one to return to.
    std::optional<PanelStackData> screenBelow;
    if (isFullScreen && !_panelsStack.empty()) screenBelow = _panelsStack.back();

    for (const engine::Ref<Panel>& one : closed)
        if (one) ClosePanelInternal(*one);
    if (screenBelow) {
        ReturnTo(*screenBelow, panel);
    } else {
        // Panels that a covering popup had hidden are shown again here. The panel now on top
        // wasn't set up anew, so only its settings are applied.
        UpdatePanelsVisibility();
        if (!_panelsStack.empty() && _panelsStack.back().panel)
            AdditionalConfiguration(_panelsStack.back().panel->Settings());
    }
    PrintStack();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::ReturnTo(const PanelStackData& entry, Panel& closedPanel) {
    if (!IsOnStack(entry.panelType)) return;
    Panel& panel = *entry.panel;
    // The screen is set up again with the configuration and tab of its entry, so it comes back on
    // the tab where the player left it.
    Guard("Setting up a panel", &panel, [&] { panel.Setup(entry.panelConfig, entry.tabIndex); });
    LogInfo("showing current panel: {0}", engine::EnumName(panel.Type()));
    AdditionalConfiguration(panel.Settings());
    panel.Owner().SetAsLastSibling();
    SortPanels();
    // The closed screen takes the role of the covered one: it stays active until this screen has
    // appeared, and is then switched off.
    ShowPanelInternal(panel, &closedPanel);
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::SwitchOffCovered(Panel& panel) {
    const auto fromTop = std::views::reverse(_panelsStack);
    const auto screen = std::ranges::find_if(fromTop, CoversAll);
    // If the player has returned to the panel during the animation, it is the topmost covering
    // entry again and must stay active.
    if (screen != fromTop.end() && screen->panel == &panel) return;
    panel.Owner().SetActive(false);
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::SortPanels() {
    std::vector<Panel*> order;
    // Starts at the top so that a panel with several entries gets the position of its highest one.
    for (const PanelStackData& entry : std::views::reverse(_panelsStack))
        if (entry.panel && std::ranges::find(order, entry.panel.Get()) == order.end())
            order.push_back(entry.panel.Get());
    std::ranges::reverse(order);
    // A popup that is still closing stays in front of the panels that it has covered.
    for (const engine::Ref<Panel>& panel : _instantiatedPanels) {
        if (!panel || !panel->Owner().IsActiveSelf() || panel->Settings().isFullScreen) continue;
        if (std::ranges::find(order, panel.Get()) != order.end()) continue;
        const auto below = std::ranges::find_if(std::views::reverse(order), [&](const Panel* other) {
            return other->Owner().SiblingIndex() < panel->Owner().SiblingIndex();
        });
        // `base()` is the position directly after the panel that was found, or the beginning if
        // there was none. With A at index 0, B at 3 and a closing popup at 2, the order becomes A,
        // popup, B.
        order.insert(below.base(), panel.Get());
    }
    // Moving each panel to the end, from bottom to top, produces the order. Panels that aren't in
    // the list, such as a home screen without an entry, end up behind them.
    for (Panel* const panel : order) panel->Owner().SetAsLastSibling();
    AdditionalSorting(order);
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::UpdatePanelsVisibility() {
    std::vector<engine::Ref<Panel>> visited;
    bool isCovered = false;
    // Iterate over a copy: panels that are activated may open others.
    for (const PanelStackData& entry : std::views::reverse(std::vector(_panelsStack))) {
        // The highest entry of a panel decides. A lower one for another tab must not hide it
        // again.
        if (!entry.panel || std::ranges::find(visited, entry.panel) != visited.end()) continue;
        visited.push_back(entry.panel);
        if (isCovered) {
            entry.panel->ChangeVisibility(false);
        } else if (!entry.panel->IsVisible()) {
            entry.panel->StartShowAnimation({}, true);
        }
        // The screen below stays visible until the popup that covers it is fully opaque.
        isCovered = isCovered || (CoversAll(entry) && (IsFullScreen(entry) || entry.panel->IsOpaque()));
    }
    PrintStack();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::RemoveFirstPanelTabs() {
    const auto fromTop = std::views::reverse(_panelsStack);
    const auto last = std::ranges::find(fromTop, _firstPanel, &PanelStackData::panelType);
    if (last == fromTop.end()) return;
    // Copied before the stack is cleared. From home tab 1, home tab 2 and popup P, only P is left,
    // and the home panel is put back below it with its main tab. Without P the stack stays empty.
    const std::vector<PanelStackData> above(last.base(), _panelsStack.end());
    _panelsStack.clear();
    if (!above.empty()) EnsureFirstPanelOnStack(above.front().panelType);
    _panelsStack.insert(_panelsStack.end(), above.begin(), above.end());
    PrintStack();
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::AddTabSwitch(Panel& panel, Config config, int tabIndex) {
    LogInfo("adding tab switch to {0} tab index: {1}", engine::EnumName(panel.Type()), tabIndex);
    panel.GenerateSettings(config.get());
    // Popups that have been opened over the panel since the tab switch stay above it.
    const auto fromTop = std::views::reverse(_panelsStack);
    const auto last = std::ranges::find(fromTop, panel.Type(), &PanelStackData::panelType);
    // If the panel has no entry, `last.base()` is the beginning and the new one goes to the
    // bottom, as for a home panel that wasn't on the stack. Otherwise it goes directly above the
    // panel's highest entry: B tab 0, P becomes B tab 0, B tab 2, P.
    _panelsStack.insert(last.base(), {panel.Type(), std::move(config), tabIndex, &panel});
    PrintStack();
}

template <class TPanelType, class TPanelSettings>
template <class Act>
void PanelsManager<TPanelType, TPanelSettings>::Guard(std::string_view during, const engine::Object* context,
                                                      Act&& act) {
    // The caller isn't told about a failure and simply goes on, so it has to check the outcome
    // itself, as `LoadPanel` does with a null panel.
    try {
        act();
    } catch (...) {
        engine::log::Exception(std::current_exception(), during, context);
    }
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::Tell(const WeakEvent<Panel>& event, const Panel& panel) {
    // Failures of listeners are logged here and don't reach the code that is opening or closing
    // the panel.
    event.RaiseToAll(panel, [](const std::exception_ptr& failure) {
        engine::log::Exception(failure, "Listener to a panel event");
    });
}

template <class TPanelType, class TPanelSettings>
bool PanelsManager<TPanelType, TPanelSettings>::CoversAll(const PanelStackData& entry) {
    return IsFullScreen(entry) || (entry.panel && entry.panel->Settings().coverWholeScreen);
}

template <class TPanelType, class TPanelSettings>
bool PanelsManager<TPanelType, TPanelSettings>::IsFullScreen(const PanelStackData& entry) {
    // An entry whose panel no longer exists counts as no screen. Callers rely on this and use the
    // panel without a check when the result is true.
    return entry.panel && entry.panel->Settings().isFullScreen;
}

template <class TPanelType, class TPanelSettings>
template <class... Args>
void PanelsManager<TPanelType, TPanelSettings>::LogInfo(std::string_view format, const Args&... args) {
    // The text is formatted only if there is a logger. Without the services, messages are dropped
    // silently.
    if (ILogger* const log = Log()) log->Info(SafeFormat(format, args...));
}

template <class TPanelType, class TPanelSettings>
void PanelsManager<TPanelType, TPanelSettings>::LogError(std::string_view text,
                                                         const std::vector<std::string>& additionalInfo) {
    if (ILogger* const log = Log()) log->Error(text, additionalInfo);
}

}  // namespace framework
