#pragma once

#include <vector>

#include "engine/canvas/Toggle.h"
#include "engine/core/Node.h"

namespace client {

/// Shows the page that belongs to the tab that is on.
class GalleryPages : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryPages>& d);

    int Count() const { return static_cast<int>(_pages.size()); }
    engine::Node& Page(int index) const { return *_pages[static_cast<std::size_t>(index)]; }
    void Show(int index);

protected:
    void Awake() override;

private:
    void OnTab(bool isOn);

    /// One for each page.
    std::vector<engine::Ref<engine::Toggle>> _tabs;
    std::vector<engine::Ref<engine::Node>> _pages;
};

}  // namespace client
