/*
 * Registers an element with the tutorial manager under its tag and reports taps on it. Enabling
 * the component or giving it an id can register it, a step change can register it again, and
 * disabling it takes it out. Activate and Deactivate form a pair: the first saves the canvas
 * settings that it replaces, and the second uses them to undo the change.
 */
#include "framework/ui/TutorialTag.h"

#include "engine/canvas/Button.h"
#include "framework/core/FindService.h"
#include "framework/ui/ResourceManager.h"
#include "framework/ui/TutorialManager.h"

namespace framework {

void TutorialCanvasData::Describe(engine::Descriptor<TutorialCanvasData>& d) {
    d.Fields<&TutorialCanvasData::overrideSorting, &TutorialCanvasData::sortingOrder,
             &TutorialCanvasData::sortingLayerName>();
}

void TutorialTag::Describe(engine::Descriptor<TutorialTag>& d) {
    d.Fields<&TutorialTag::_tag, &TutorialTag::_registerOnEnable, &TutorialTag::_transform,
             &TutorialTag::_updateMarkerOnUpdate, &TutorialTag::_canvasData>();
    d.Methods<&TutorialTag::OnClick>();
}

void TutorialTag::SetupTag(std::string_view id) {
    _id = id;
    _afterSetup = true;
    Register();
}

void TutorialTag::OnClick() {
    if (auto* const manager = TutorialManager()) manager->TutorialTagSelected(*this);
}

void TutorialTag::Activate() {
    const auto* const manager = TutorialManager();
    if (!manager || manager->TutorialTag() != Tag()) return;
    _activated = true;
    // These flags record which components are added below, so that Deactivate destroys those and
    // keeps the ones that the element already had.
    _canvasCreated = _hitsCreated = false;
    if (!_canvasData.overrideSorting) return;

    _canvas = Owner().Get<engine::Canvas>();
    if (!_canvas) {
        _canvas = &Owner().Add<engine::Canvas>();
        _canvasCreated = true;
    }
    _hits = Owner().Get<engine::CanvasHits>();
    if (!_hits) {
        _hits = &Owner().Add<engine::CanvasHits>();
        _hitsCreated = true;
    }
    // Has to come before Apply, which overwrites these values on the canvas.
    _savedCanvasData = {_canvas->OverrideSorting(), _canvas->SortingOrder(), _canvas->SortingLayerName()};
    Apply(_canvasData);
}

void TutorialTag::Deactivate() {
    // Clearing the flag here makes a second call do nothing, as does a call for an element that
    // was never activated.
    if (!std::exchange(_activated, false) || !_canvasData.overrideSorting) return;
    if (_hitsCreated && _hits) ResourceManager::Destroy(*_hits);
    if (!_canvas) return;
    if (_canvasCreated)
        ResourceManager::Destroy(*_canvas);
    else
        Apply(_savedCanvasData);
}

void TutorialTag::OnEvent(const TutorialStepChangedDataSet&) {
    // With _registerOnEnable off, an element stays out until SetupTag has given it its id, because
    // its tag isn't complete before that.
    if (_afterSetup || _registerOnEnable) Register();
}

TutorialManager* TutorialTag::TutorialManager() const {
    return FindService<framework::TutorialManager>();
}

void TutorialTag::Awake() {
    if (auto* const button = Owner().Get<engine::Button>())
        button->AfterClicked().Subscribe<&TutorialTag::OnClick>(this);
}

void TutorialTag::OnEnable() {
    if (_registerOnEnable) Register();
    Listen(this);
}

void TutorialTag::OnDisable() {
    StopListening(this);
    if (auto* const manager = TutorialManager()) manager->UnregisterTag(*this);
}

void TutorialTag::Register() {
    if (auto* const manager = TutorialManager()) manager->RegisterTag(*this);
}

void TutorialTag::Apply(const TutorialCanvasData& data) {
    _canvas->SetOverrideSorting(data.overrideSorting);
    _canvas->SetSortingOrder(data.sortingOrder);
    _canvas->SetSortingLayerName(data.sortingLayerName);
}

}  // namespace framework
