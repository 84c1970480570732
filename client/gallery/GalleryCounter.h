#pragma once

#include <string>

#include "engine/canvas/Label.h"

namespace client {

/// A number that buttons change, shown as a text and perhaps as a bar.
class GalleryCounter : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryCounter>& d);

    void Add(int amount);

protected:
    void OnEnable() override { Show(); }

private:
    void Show();

    int _value = 0;
    int _max = 1'000'000;
    engine::Ref<engine::Label> _label;
    /// "{0}" stands for the number.
    std::string _text = "{0}";
    engine::Ref<engine::Node> _bar;
};

}  // namespace client
