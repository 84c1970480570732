#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "engine/canvas/Label.h"
#include "framework/core/Format.h"
#include "framework/core/Listens.h"
#include "framework/core/LocalizationChangedEvent.h"

namespace framework {

/// How a label writes numbers: 12340, 12.34k or +12.34k.
enum class TextFormatting { None = 0, NumberWithSymbols = 1, NumberWithSymbolsSigned = 2 };

/// Shows a text in the player's language on a label, with values for its placeholders {0}, {1} and so on.
/// Updates the label when the player changes the language. Formatting tags in translations work on every
/// label.
class TextSetter : public engine::Component, public Listens<LocalizationChangedEvent> {
public:
    static void Describe(engine::Descriptor<TextSetter>& d);

    const std::string& TranslationTag() const { return _translationTag; }
    const std::string& TextFormat() const { return _textFormat; }

    /// Changes the text to the translation of this tag or, if there is none, to `textFormat`. Call `SetText`
    /// to show it.
    void Setup(const std::string& translationTag, const std::string& textFormat);

    /// Shows the text with these values. If there is no text, shows only the values, separated by spaces.
    /// Placeholders and tags in the values have no effect.
    void SetText(std::span<const FormatArgument> parameters);
    template <class... Args>
    requires(std::constructible_from<FormatArgument, const Args&>&&...) void SetText(
        const Args&... parameters) {
        const std::array<FormatArgument, sizeof...(Args)> values{FormatArgument(parameters)...};
        SetText(std::span<const FormatArgument>(values));
    }

    void OnEvent(const LocalizationChangedEvent& event) override;

private:
    void Awake() override;
    void OnDestroy() override;

    void ShowTranslation();
    void ShowParameters();
    std::string FormatParameter(const std::string& parameter) const;
    /// Whether formatting tags work in the text around the values.
    bool HasTags() const;
    void Show(const std::string& text);
    engine::Label* FindLabel() const;

    std::string _translationTag;
    /// The text with its placeholders. Empty if there is none.
    std::string _textFormat;
    bool _isTranslated = false;
    /// If null, the label on the same node is used.
    engine::Ref<engine::Label> _label;
    TextFormatting _formatting = TextFormatting::None;
    std::vector<std::string> _parameters;
};

}  // namespace framework

template <>
struct engine::EnumNames<framework::TextFormatting> {
    using Formatting = framework::TextFormatting;
    static constexpr std::pair<std::string_view, Formatting> VALUES[] = {
        {"none", Formatting::None},
        {"numberWithSymbols", Formatting::NumberWithSymbols},
        {"numberWithSymbolsSigned", Formatting::NumberWithSymbolsSigned}};
};

// Many screens have fields of this type, so the code for them is compiled only once, in TextSetter.cpp.
extern template class engine::FieldOf<engine::Ref<framework::TextSetter>>;
extern template class engine::detail::MemberField<engine::Ref<framework::TextSetter>>;
