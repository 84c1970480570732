#pragma once

#include "engine/canvas/LayoutComponent.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Keeps its node's width and height in one proportion.
class AspectFitter : public LayoutComponent {
public:
    /// Which side follows the other, or how the parent's rectangle is used: the largest size within it, or
    /// the smallest that covers it.
    enum class Mode { Height, Width, Inside, Cover };

    static void Describe(Descriptor<AspectFitter>& d);

    /// The width as a multiple of the height.
    float Ratio() const { return _ratio; }
    void SetRatio(float ratio) { Set(_ratio, ratio); }
    Mode GetMode() const { return _mode; }
    void SetMode(Mode mode) { Set(_mode, mode); }

    void ApplyLayout(int axis) override;
    bool ControlsItself() const override { return true; }

private:
    float _ratio = 1;
    Mode _mode = Mode::Height;
};

template <>
struct EnumNames<AspectFitter::Mode> {
    using Mode = AspectFitter::Mode;
    static constexpr std::pair<std::string_view, Mode> VALUES[] = {
        {"height", Mode::Height}, {"width", Mode::Width}, {"inside", Mode::Inside}, {"cover", Mode::Cover}};
};

}  // namespace engine
