#pragma once

#include "framework/ui/DynamicProgressBar.h"
#include "framework/ui/TextSetter.h"

namespace client {

/// A number that buttons can change. It is shown as a text and, optionally, on a progress bar.
class GalleryCounter : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryCounter>& d);

    void Add(int amount);

protected:
    void OnEnable() override { Show(false); }

private:
    void Show(bool animate);

    int _value = 0;
    int _max = 1'000'000;
    engine::Ref<framework::TextSetter> _text;
    engine::Ref<framework::DynamicProgressBar> _bar;
};

}  // namespace client
