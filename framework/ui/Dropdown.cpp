#include "framework/ui/Dropdown.h"

#include "engine/canvas/Canvas.h"
#include "engine/data/Descriptor.h"

namespace framework {

void Dropdown::Describe(engine::Descriptor<Dropdown>& d) {
    d.RequiredFields<&Dropdown::_label, &Dropdown::_list, &Dropdown::_slots>();
    d.Fields<&Dropdown::_options, &Dropdown::_chosen>();
    d.Methods<&Dropdown::Open, &Dropdown::Close>();
}

void Dropdown::SetOptions(std::vector<std::string> options, int chosen) {
    _options = std::move(options);
    Choose(chosen);
}

std::string Dropdown::ChosenOption() const {
    const auto index = static_cast<std::size_t>(_chosen);
    return index < _options.size() ? _options[index] : "";
}

void Dropdown::Open() {
    _slots->RebuildSlots<DropdownOption>(
        static_cast<int>(_options.size()), [this](DropdownOption& slot, int index) {
            slot.Setup(*this, index, _options[static_cast<std::size_t>(index)]);
        });
    PlaceList();
    _list->SetActive(true);
}

void Dropdown::Choose(int index) {
    _chosen = index;
    _label->SetText(ChosenOption());
    Close();
}

bool Dropdown::OnKeyInput(const engine::InputEvent& event) {
    const bool isBack = event.kind == engine::InputKind::KeyDown && event.key == engine::Key::Escape;
    if (!isBack || !_list->IsActive()) return false;
    Close();
    return true;
}

void Dropdown::PlaceList() const {
    const engine::Node& screen = Owner().GetInParents<engine::Canvas>()->Root().Owner();
    const bool hangsDown = Owner().BoundsIn(screen).Center().y > screen.Rect().Center().y;
    const float edge = hangsDown ? 0 : 1;
    engine::Node& list = _slots->Owner();
    list.SetAnchors({0, edge}, {1, edge});
    list.SetPivot({0.5f, 1 - edge});
    list.SetAnchoredPosition({0, 0});
}

void DropdownOption::Describe(engine::Descriptor<DropdownOption>& d) {
    d.RequiredFields<&DropdownOption::_label, &DropdownOption::_mark>();
    d.Methods<&DropdownOption::Choose>();
}

void DropdownOption::Setup(Dropdown& dropdown, int index, const std::string& text) {
    _dropdown = &dropdown;
    _index = index;
    _label->SetText(text);
    _mark->SetActive(index == dropdown.Value());
}

}  // namespace framework
