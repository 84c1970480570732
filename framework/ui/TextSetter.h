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

/// How a label shows its values. Numbers with symbols are such as 12.34k.
enum class TextFormatting { None = 0, NumberWithSymbols = 1, NumberWithSymbolsSigned = 2 };

/// Shows a text in the player's language on a label, with values in its places {0}, {1} and so on. It follows
/// when the player changes the language. Tags in translations count on any label.
class TextSetter : public engine::Component, public Listens<LocalizationChangedEvent> {
public:
    static void Describe(engine::Descriptor<TextSetter>& d);

    const std::string& TranslationTag() const { return _translationTag; }
    const std::string& TextFormat() const { return _textFormat; }

    /// Takes another text, or this format where the tag has none. SetText then shows it.
    void Setup(const std::string& translationTag, const std::string& textFormat);

    /// Shows the text with these values; without a text the values themselves, with blanks between them. They
    /// show exactly as they are: nothing in them counts as a place or a tag.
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
    /// Whether tags count in the text around the parameters.
    bool HasTags() const;
    void Show(const std::string& text);
    engine::Label* FindLabel() const;

    std::string _translationTag;
    /// Empty for none.
    std::string _textFormat;
    bool _isTranslated = false;
    /// The one beside it unless another is set.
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

// Most screens have such fields: one source compiles them for all.
extern template class engine::FieldOf<engine::Ref<framework::TextSetter>>;
extern template class engine::detail::MemberField<engine::Ref<framework::TextSetter>>;
