#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Told when a group above has changed what it allows.
class IGroupChanged {
public:
    virtual ~IGroupChanged() = default;
    virtual void OnGroupChanged() = 0;
};

/// Fades everything at and below its node, and switches it off for taps. What groups further up say counts
/// too.
class CanvasGroup : public CanvasPart {
public:
    static void Describe(Descriptor<CanvasGroup>& d);

    /// Whether all groups above a node let its buttons and fields work.
    static bool IsInteractable(const Node& node);

    /// At 0 nothing is drawn, but taps are stopped as before.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool isInteractable);
    /// For what is on its way out: it looks as before, but nothing at and below the node feels a finger any
    /// more. What is behind stays covered.
    bool IsInert() const { return _isInert; }
    void SetInert(bool isInert) { _isInert = isInert; }
    /// When off, taps go through to what is behind.
    bool BlocksRaycasts() const { return _blocksRaycasts; }
    void SetBlocksRaycasts(bool blocks);
    /// Hidden it can't be seen, and taps go through.
    void SetVisible(bool isVisible);
    /// Makes this group the first that counts for all below it.
    bool IgnoresParentGroups() const { return _ignoresParentGroups; }
    void SetIgnoresParentGroups(bool ignores);

private:
    void JoinParts(CanvasParts& parts) override { parts.group = this; }
    void OnEnable() override { Set(_isOn, true); }
    void OnDisable() override { Set(_isOn, false); }

    void Set(bool& flag, bool value);
    void TellThoseBelow();

    float _alpha = 1;
    bool _interactable = true;
    bool _isInert = false;
    bool _blocksRaycasts = true;
    bool _ignoresParentGroups = false;
    /// It is asked while it is being switched off, too.
    bool _isOn = false;
};

}  // namespace engine
