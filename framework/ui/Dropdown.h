#pragma once

#include <string>
#include <vector>

#include "engine/canvas/Label.h"
#include "engine/canvas/PointerEvents.h"
#include "framework/ui/Slots.h"

namespace framework {

/// Shows the chosen option and, when opened, a list of all options. The list opens towards the middle of the
/// screen, so it can be up to half as high as the screen.
class Dropdown final : public engine::Component, public engine::IKeyInput {
public:
    static void Describe(engine::Descriptor<Dropdown>& d);

    void SetOptions(std::vector<std::string> options, int chosen);
    int Value() const { return _chosen; }
    /// Empty if the chosen index has no option.
    std::string ChosenOption() const;

    void Open();
    void Close() { _list->SetActive(false); }
    void Choose(int index);

    /// Makes the back key close an open list before it does anything else.
    bool OnKeyInput(const engine::InputEvent& event) override;

private:
    void Awake() override { Choose(_chosen); }
    void OnDisable() override { Close(); }
    void PlaceList() const;

    engine::Ref<engine::Label> _label;
    engine::Ref<engine::Node> _list;
    engine::Ref<Slots> _slots;

    std::vector<std::string> _options;
    int _chosen = 0;
};

/// An option in the open list.
class DropdownOption final : public engine::Component {
public:
    static void Describe(engine::Descriptor<DropdownOption>& d);

    void Setup(Dropdown& dropdown, int index, const std::string& text);
    /// Wire this to the option's click.
    void Choose() { _dropdown->Choose(_index); }

private:
    engine::Ref<engine::Label> _label;
    engine::Ref<engine::Node> _mark;

    engine::Ref<Dropdown> _dropdown;
    int _index = 0;
};

}  // namespace framework
