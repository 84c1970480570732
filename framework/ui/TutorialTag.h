#pragma once

#include <string>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasHits.h"
#include "framework/core/Listens.h"
#include "framework/ui/TutorialStepChangedDataSet.h"

namespace framework {

class TutorialManager;

/// How an element lies above the rest of its screen.
struct TutorialCanvasData {
    static void Describe(engine::Descriptor<TutorialCanvasData>& d);

    bool overrideSorting = false;
    int sortingOrder = 0;
    std::string sortingLayerName = "Default";
};

/// Makes an element known to tutorials. A step that names its tag can point at it, lift it above the blocker
/// and wait for its tap.
class TutorialTag : public engine::Component, public Listens<TutorialStepChangedDataSet> {
public:
    static void Describe(engine::Descriptor<TutorialTag>& d);

    TutorialTag() = default;

    /// For elements of lists: completes the tag that the template states.
    void SetupTag(std::string_view id);
    std::string Tag() const { return _tag + _id; }

    /// Tells the tutorial of a tap. A button beside it does so by itself, after its own action.
    void OnClick();

    /// What markers are put on.
    engine::Node& Rect() const { return _transform ? *_transform : Owner(); }
    bool UpdatesMarker() const { return _updateMarkerOnUpdate; }

    /// Lifts the element when the step that is played names it, and puts it back.
    virtual void Activate();
    virtual void Deactivate();

    void OnEvent(const TutorialStepChangedDataSet&) override;

protected:
    /// For games whose elements lie alike unless their templates say more.
    TutorialTag(TutorialCanvasData canvasData, bool updatesMarker)
        : _updateMarkerOnUpdate(updatesMarker), _canvasData(std::move(canvasData)) {}

    /// Null when there is none.
    virtual framework::TutorialManager* TutorialManager() const;

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

    /// Whether lifting gave the element a canvas that it didn't have.
    bool CanvasCreated() const { return _canvasCreated; }

private:
    void Register();
    void Apply(const TutorialCanvasData& data);

    std::string _tag;
    bool _registerOnEnable = true;
    /// The own node unless another is set.
    engine::Ref<engine::Node> _transform;
    /// For elements that move.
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
