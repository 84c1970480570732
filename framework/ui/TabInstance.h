#pragma once

#include "framework/ui/MultiSwitch.h"

namespace framework {

/// A page of a tab view. Its `Index` can differ from its position in the list of pages.
class TabInstance : public engine::Component {
public:
    static void Describe(engine::Descriptor<TabInstance>& d);

    virtual int Index() const = 0;
    virtual bool CanGetSelected() const { return true; }
    engine::Node& TabRoot() const { return Owner(); }
    void SetState(bool visible, bool instant);

private:
    engine::Ref<MultiSwitch> _visibleSwitch;
};

/// A page with an index that is set in data.
class TabInstanceGeneric : public TabInstance {
public:
    static void Describe(engine::Descriptor<TabInstanceGeneric>& d);

    int Index() const override { return _index; }

private:
    int _index = 0;
};

}  // namespace framework
