#pragma once

#include "engine/canvas/LayoutComponent.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Resizes its node to the size that the other components on it ask for, such as a label or a layout group.
class ContentFitter : public LayoutComponent {
public:
    /// The size to use; None leaves the node's size alone. Fill is the preferred size, but at least that of
    /// the parent. Use Fill for a node that stretches with its parent, so that scrolled content can be
    /// centred while it is small.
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
