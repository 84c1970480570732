#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Called when a CanvasGroup at or above the component's node is switched on or off, or when one of its
/// settings changes, except the alpha and IsInert. Not called while the node is inactive.
class IGroupChanged {
public:
    virtual ~IGroupChanged() = default;
    virtual void OnGroupChanged() = 0;
};

/// Fades everything at and below its node, and can turn off its input. By default, the settings of groups
/// further up apply as well.
class CanvasGroup : public CanvasPart {
public:
    static void Describe(Descriptor<CanvasGroup>& d);

    /// Whether the groups that apply to a node allow its buttons and input fields to work.
    static bool IsInteractable(const Node& node);

    /// At 0 the group is invisible, but this alone doesn't let taps through.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool isInteractable);
    /// Whether everything at and below the node ignores new touches and unfinished taps, for example in a
    /// panel that is closing. The nodes look as before, and taps still don't reach what is behind them.
    bool IsInert() const { return _isInert; }
    void SetInert(bool isInert) { _isInert = isInert; }
    /// Whether the group's graphics can stop taps. If not, taps reach what is behind them.
    bool BlocksRaycasts() const { return _blocksRaycasts; }
    void SetBlocksRaycasts(bool blocks);
    /// A hidden group is invisible and lets taps through.
    void SetVisible(bool isVisible);
    /// Whether groups further up have no effect on this node and those below it, except for IsInert.
    bool IgnoresParentGroups() const { return _ignoresParentGroups; }
    void SetIgnoresParentGroups(bool ignores);

private:
    void JoinParts(CanvasParts& parts) override { parts.group = this; }
    void OnEnable() override { Set(_isOn, true); }
    void OnDisable() override { Set(_isOn, false); }

    void Set(bool& flag, bool value);
    void NotifyNodesBelow();

    float _alpha = 1;
    bool _interactable = true;
    bool _isInert = false;
    bool _blocksRaycasts = true;
    bool _ignoresParentGroups = false;
    /// Whether the component is active and enabled. Unlike `IsActiveAndEnabled`, this is already false in
    /// `OnDisable` while the component is being destroyed. The listeners that `OnDisable` notifies depend on
    /// that.
    bool _isOn = false;
};

}  // namespace engine
