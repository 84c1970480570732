#pragma once

#include <functional>

#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"

namespace client {

/// What guilds say of whom they take. A level below 1 means everybody.
void ShowRequiredLevel(framework::TextSetter& label, std::int32_t level);
void ShowGuildType(framework::TextSetter& label, game::model::GuildType type);

/// One line of a list to choose a value from.
template <class TValue, void (*SHOW)(framework::TextSetter& label, TValue value)>
class GuildChoiceSlot : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildChoiceSlot>& d) {
        d.template RequiredFields<&GuildChoiceSlot::_label, &GuildChoiceSlot::_selected>();
        d.template Methods<&GuildChoiceSlot::OnClick>();
    }

    void Setup(TValue value, bool isSelected, std::function<void(TValue)> onSelected) {
        _value = value;
        _onSelected = std::move(onSelected);
        SHOW(*_label, value);
        _selected->SetState(isSelected);
    }

    void OnClick() {
        // It sets this slot up anew.
        const auto onSelected = _onSelected;
        if (onSelected) onSelected(_value);
    }

private:
    engine::Ref<framework::TextSetter> _label;
    engine::Ref<framework::MultiSwitch> _selected;
    TValue _value{};
    std::function<void(TValue)> _onSelected;
};

class GuildRequiredLevelSlot final : public GuildChoiceSlot<std::int32_t, ShowRequiredLevel> {
public:
    static void Describe(engine::Descriptor<GuildRequiredLevelSlot>& d) { d.Base<GuildChoiceSlot>(); }
};
class GuildTypeSlot final : public GuildChoiceSlot<game::model::GuildType, ShowGuildType> {
public:
    static void Describe(engine::Descriptor<GuildTypeSlot>& d) { d.Base<GuildChoiceSlot>(); }
};

}  // namespace client
