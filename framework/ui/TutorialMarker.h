#pragma once

#include "engine/core/Routine.h"
#include "framework/ui/TutorialTag.h"

namespace framework {

/// Points the player at the element that a tutorial waits for.
class TutorialMarker : public engine::Component {
public:
    static void Describe(engine::Descriptor<TutorialMarker>&) {}

    TutorialTag* CurrentTag() const { return _currentTag.Get(); }

    /// Shows itself on the element, after so many real seconds.
    void Activate(TutorialTag& tag, float delay);
    void Deactivate();

protected:
    /// What it is put on: null without a tag.
    virtual engine::Node* Rect() const;
    virtual void UpdatePosition();

    /// After the layout, which may have moved the element.
    void LateUpdate() override;

private:
    void Show();

    engine::Ref<TutorialTag> _currentTag;
    engine::RoutineHandle _showing;
};

}  // namespace framework
