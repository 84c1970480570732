#pragma once

#include "engine/canvas/LayoutComponent.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Gives its node the size that the components on it wish for, such as a label's or a group's.
class ContentFitter : public LayoutComponent {
public:
    /// Which of the wishes counts; None leaves the size alone. Fill is the preferred size, but never less
    /// than the parent's: for a node that stretches with it, so that what is scrolled can be centred while it
    /// is small.
    enum class Fit { None, Min, Preferred, Fill };

    static void Describe(Descriptor<ContentFitter>& d);

    Fit Width() const { return _width; }
    void SetWidth(Fit fit) { Set(_width, fit); }
    Fit Height() const { return _height; }
    void SetHeight(Fit fit) { Set(_height, fit); }

    void ApplyLayout(int axis) override;
    bool ControlsItself() const override { return true; }

private:
    Fit _width = Fit::None;
    Fit _height = Fit::None;
};

template <>
struct EnumNames<ContentFitter::Fit> {
    using Fit = ContentFitter::Fit;
    static constexpr std::pair<std::string_view, Fit> VALUES[] = {
        {"none", Fit::None}, {"min", Fit::Min}, {"preferred", Fit::Preferred}, {"fill", Fit::Fill}};
};

}  // namespace engine
