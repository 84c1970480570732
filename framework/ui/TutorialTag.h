#pragma once

#include <string>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasHits.h"
#include "framework/core/Listens.h"
#include "framework/ui/TutorialStepChangedDataSet.h"

namespace framework {

class TutorialManager;

/// How an element is drawn in front of the rest of its screen.
struct TutorialCanvasData {
    static void Describe(engine::Descriptor<TutorialCanvasData>& d);

    bool overrideSorting = false;
    int sortingOrder = 0;
    std::string sortingLayerName = "Default";
};

/// Makes an element available to tutorials. A step that names its tag can point at it, bring it in front of
/// the blocker and wait for a tap on it.
class TutorialTag : public engine::Component, public Listens<TutorialStepChangedDataSet> {
public:
    static void Describe(engine::Descriptor<TutorialTag>& d);

    TutorialTag() = default;

    /// For elements of lists: adds `id` to the end of the tag from the template.
    void SetupTag(std::string_view id);
    std::string Tag() const { return _tag + _id; }

    /// Reports a tap to the tutorial. A button on the same node calls this automatically, after its own
    /// action.
    void OnClick();

    /// The node that markers are placed on.
    engine::Node& Rect() const { return _transform ? *_transform : Owner(); }
    bool UpdatesMarker() const { return _updateMarkerOnUpdate; }

    /// If `overrideSorting` is set, `Activate` brings the element to the front when the current step names
    /// its tag, and `Deactivate` puts it back.
    virtual void Activate();
    virtual void Deactivate();

    void OnEvent(const TutorialStepChangedDataSet&) override;

protected:
    /// Sets defaults for derived classes. Templates can override them.
    TutorialTag(TutorialCanvasData canvasData, bool updatesMarker)
        : _updateMarkerOnUpdate(updatesMarker), _canvasData(std::move(canvasData)) {}

    /// Null if there is no manager.
    virtual framework::TutorialManager* TutorialManager() const;

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    /// Whether `Activate` had to add a canvas to the element.
    bool CanvasCreated() const { return _canvasCreated; }

private:
    void Register();
    void Apply(const TutorialCanvasData& data);

    std::string _tag;
    bool _registerOnEnable = true;
    /// The node that markers are placed on. If null, this component's own node is used.
    engine::Ref<engine::Node> _transform;
    /// Whether the marker follows the element when it moves.
    bool _updateMarkerOnUpdate = false;
    TutorialCanvasData _canvasData;

    std::string _id;
    bool _afterSetup = false;
    bool _activated = false;
    TutorialCanvasData _savedCanvasData;
    engine::Ref<engine::Canvas> _canvas;
    engine::Ref<engine::CanvasHits> _hits;
    bool _canvasCreated = false;
    bool _hitsCreated = false;
};

}  // namespace framework
