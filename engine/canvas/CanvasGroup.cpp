/*
 * Holds the fade and input settings of a part of the scene and reports their changes. All
 * switches, including the one for being enabled, go through Set, which stores the value before it
 * notifies the listeners, so they already read the new state. The alpha only requests a redraw.
 */
#include "engine/canvas/CanvasGroup.h"

#include "engine/core/Node.h"

namespace engine {

void CanvasGroup::Describe(Descriptor<CanvasGroup>& d) {
    d.Property("alpha", &CanvasGroup::Alpha, &CanvasGroup::SetAlpha);
    d.Property("interactable", &CanvasGroup::Interactable, &CanvasGroup::SetInteractable);
    d.Property("blocksRaycasts", &CanvasGroup::BlocksRaycasts, &CanvasGroup::SetBlocksRaycasts);
    d.Property("ignoresParentGroups", &CanvasGroup::IgnoresParentGroups,
               &CanvasGroup::SetIgnoresParentGroups);
}

// Goes from the node upwards. A group's own interactable setting is checked before
// ignoresParentGroups, so a group that is turned off blocks its nodes even if it ignores its
// parents.
bool CanvasGroup::IsInteractable(const Node& node) {
    for (const Node* above = &node; above; above = above->Parent()) {
        const CanvasGroup* group = above->Get<CanvasGroup>();
        if (!group || !group->_isOn) continue;
        if (!group->_interactable) return false;
        if (group->_ignoresParentGroups) return true;
    }
    return true;
}

void CanvasGroup::SetAlpha(float alpha) {
    alpha = std::clamp(alpha, 0.0f, 1.0f);
    if (_alpha == alpha) return;
    _alpha = alpha;
    NoteLooksChange();
}

void CanvasGroup::SetInteractable(bool isInteractable) {
    Set(_interactable, isInteractable);
}

void CanvasGroup::SetBlocksRaycasts(bool blocks) {
    Set(_blocksRaycasts, blocks);
}

// Each switch that changes notifies separately, so the first notification comes while
// blocksRaycasts still has its old value.
void CanvasGroup::SetVisible(bool isVisible) {
    SetAlpha(isVisible ? 1 : 0);
    SetInteractable(isVisible);
    SetBlocksRaycasts(isVisible);
}

void CanvasGroup::SetIgnoresParentGroups(bool ignores) {
    Set(_ignoresParentGroups, ignores);
}

void CanvasGroup::Set(bool& flag, bool value) {
    if (flag == value) return;
    flag = value;
    NoteLooksChange();
    NotifyNodesBelow();
}

void CanvasGroup::NotifyNodesBelow() {
    // A listener may change the scene, so the list is complete before the first call, and each
    // reference is tested just before its use.
    std::vector<Ref<IGroupChanged>> listeners;
    for (IGroupChanged* listener : Owner().GetAllInChildren<IGroupChanged>())
        listeners.emplace_back(listener);
    for (const Ref<IGroupChanged>& listener : listeners)
        if (listener) listener->OnGroupChanged();
}

}  // namespace engine
