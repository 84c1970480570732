#pragma once

#include <functional>

#include "engine/data/Descriptor.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Guilds.h"

namespace client {

/// Write a guild's conditions for new members into `label`. A level below 1 means that there is no limit.
void ShowRequiredLevel(framework::TextSetter& label, std::int32_t level);
void ShowGuildType(framework::TextSetter& label, game::model::GuildType type);

/// A row in a list of values to choose from.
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
        // Copied first, because the call sets up this slot again.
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
