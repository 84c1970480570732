/*
 * Keeps three stores that all callers share: two maps from a panel's type to its waiting actions,
 * and a list of routine handles. A panel wait stores its action and then subscribes a handler;
 * when the event comes, `Run` calls the actions for that type and erases their list. The other
 * waits hand their action to the coroutine runner, and keep the handle so that `ClearAll` can stop
 * it.
 */
#include "client/tutorial/TutorialUtils.h"

#include <map>
#include <memory>
#include <vector>

#include "client/core/PanelsManager.h"
#include "framework/core/Bind.h"
#include "framework/core/CallAfter.h"

namespace client::TutorialUtils {

namespace {

using Actions = std::vector<std::function<void()>>;
/// The lists are shared, because an action may call `ClearAll` while its list is being processed.
using PanelWaits = std::map<PanelType, std::shared_ptr<Actions>>;

PanelWaits onPanelOpened;
PanelWaits onPanelClosed;
std::vector<engine::RoutineHandle> routines;

void Run(PanelWaits& waits, PanelType type) {
    const auto found = waits.find(type);
    if (found == waits.end()) return;
    const auto actions = found->second;
    // Use an index, because an action may add another one to the list.
    for (std::size_t i = 0; i < actions->size(); ++i) {
        // Copied out of the list, because an action that adds another one can make the vector
        // reallocate, which would destroy the function while it runs.
        const auto action = (*actions)[i];
        action();
    }
    // Looked up again, because an action may have called `ClearAll` and then waited for the same
    // type, which creates a new list. Only the list that was processed here is erased, so the new
    // one stays for the next event.
    const auto rest = waits.find(type);
    if (rest != waits.end() && rest->second == actions) waits.erase(rest);
}

void OnPanelOpened(const PanelsManager::Panel& panel) {
    Run(onPanelOpened, panel.Type());
}
void OnPanelClosed(const PanelsManager::Panel& panel) {
    Run(onPanelClosed, panel.Type());
}

void Add(PanelWaits& waits, PanelType type, std::function<void()> action) {
    // Checked before `waits[type]`, which would otherwise create an entry for an empty function.
    if (!action) return;
    auto& actions = waits[type];
    if (!actions) actions = std::make_shared<Actions>();
    actions->push_back(std::move(action));
}

// Handles of finished routines stay in the list until `ClearAll`, which passes them to `Stop` too.
void Keep(engine::RoutineHandle routine) {
    if (routine) routines.push_back(routine);
}

}  // namespace

void WaitForPanelOpened(PanelType type, std::function<void()> action) {
    Add(onPanelOpened, type, std::move(action));
    if (auto* const panels = GameServices::GetService<PanelsManager>())
        panels->PanelOpenedEvent().Subscribe(framework::Bind<&OnPanelOpened>());
}

void WaitForPanelClosed(PanelType type, std::function<void()> action) {
    Add(onPanelClosed, type, std::move(action));
    if (auto* const panels = GameServices::GetService<PanelsManager>())
        panels->PanelClosedEvent().Subscribe(framework::Bind<&OnPanelClosed>());
}

void WaitUntil(std::function<bool()> predicate, std::function<void()> action) {
    auto* const runner = GameServices::CoroutineRunner();
    if (runner && predicate && action)
        Keep(runner->Run(framework::CallAfter(engine::Until(std::move(predicate)), std::move(action))));
}

void WaitSeconds(float seconds, std::function<void()> action) {
    auto* const runner = GameServices::CoroutineRunner();
    if (runner && seconds > 0 && action) Keep(runner->ScheduleWithSeconds(std::move(action), seconds));
}

void WaitFrames(int frames, std::function<void()> action) {
    auto* const runner = GameServices::CoroutineRunner();
    if (runner && frames > 0 && action) Keep(runner->ScheduleWithFrames(frames, std::move(action)));
}

void ClearAll() {
    onPanelOpened.clear();
    onPanelClosed.clear();
    if (auto* const panels = GameServices::GetService<PanelsManager>()) {
        panels->PanelOpenedEvent().Unsubscribe(framework::Bind<&OnPanelOpened>());
        panels->PanelClosedEvent().Unsubscribe(framework::Bind<&OnPanelClosed>());
    }
    // The handles are moved out of the shared list before the first `Stop`. Without a runner they
    // are still forgotten.
    auto* const runner = GameServices::CoroutineRunner();
    // If one of these routines has called `ClearAll`, it still finishes its current step.
    for (engine::RoutineHandle routine : std::exchange(routines, {}))
        if (runner) runner->Stop(routine);
}

}  // namespace client::TutorialUtils
