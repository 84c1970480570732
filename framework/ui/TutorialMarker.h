#pragma once

#include "engine/core/Routine.h"
#include "framework/ui/TutorialTag.h"

namespace framework {

/// Points the player to the element that a tutorial is waiting for.
class TutorialMarker : public engine::Component {
public:
    static void Describe(engine::Descriptor<TutorialMarker>&) {}

    TutorialTag* CurrentTag() const { return _currentTag.Get(); }

    /// Shows the marker on the tag's element after `delay` seconds of real time.
    void Activate(TutorialTag& tag, float delay);
    void Deactivate();

protected:
    /// The node that the marker is placed on; null without a tag.
    virtual engine::Node* Rect() const;
    virtual void UpdatePosition();

    /// Runs after the layout, which may have moved the element.
    void LateUpdate() override;

private:
    void Show();

    engine::Ref<TutorialTag> _currentTag;
    engine::RoutineHandle _showing;
};

}  // namespace framework
