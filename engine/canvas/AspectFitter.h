#pragma once

#include "engine/canvas/LayoutComponent.h"
#include "engine/data/Descriptor.h"

namespace engine {

/// Keeps a fixed ratio between its node's width and height.
class AspectFitter : public LayoutComponent {
public:
    /// Height and Width calculate that side from the other one. Inside uses the largest size that fits into
    /// the parent, Cover the smallest that covers it.
    enum class Mode { Height, Width, Inside, Cover };

    static void Describe(Descriptor<AspectFitter>& d);

    /// The width divided by the height.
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
