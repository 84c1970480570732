#pragma once

#include "framework/ui/MultiSwitch.h"

namespace framework {

/// A page of a tab view. Its index need not be its place among the pages.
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

/// A page that data has given its index.
class TabInstanceGeneric : public TabInstance {
public:
    static void Describe(engine::Descriptor<TabInstanceGeneric>& d);

    int Index() const override { return _index; }

private:
    int _index = 0;
};

}  // namespace framework
