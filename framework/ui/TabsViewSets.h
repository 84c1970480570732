#pragma once

#include <vector>

#include "framework/ui/TabButton.h"
#include "framework/ui/TabInstance.h"

/// Components that provide the pages and buttons of a tab view.
namespace framework {

class TabsViewTabSet : public engine::Component {
public:
    virtual const std::vector<engine::Ref<TabInstance>>& Tabs() const = 0;
};

class TabsViewButtonSet : public engine::Component {
public:
    virtual const std::vector<engine::Ref<TabButton>>& Buttons() const = 0;
};

/// Takes the list of pages from data.
class TabsViewGenericTabSet : public TabsViewTabSet {
public:
    static void Describe(engine::Descriptor<TabsViewGenericTabSet>& d) {
        d.Fields<&TabsViewGenericTabSet::_tabs>();
    }

    const std::vector<engine::Ref<TabInstance>>& Tabs() const override { return _tabs; }

private:
    std::vector<engine::Ref<TabInstance>> _tabs;
};

/// Takes the list of buttons from data.
class TabViewGenericButtonSet : public TabsViewButtonSet {
public:
    static void Describe(engine::Descriptor<TabViewGenericButtonSet>& d) {
        d.Fields<&TabViewGenericButtonSet::_buttons>();
    }

    const std::vector<engine::Ref<TabButton>>& Buttons() const override { return _buttons; }

private:
    std::vector<engine::Ref<TabButton>> _buttons;
};

}  // namespace framework
