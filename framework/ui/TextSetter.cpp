/*
 * Builds the text of a label from a format and a list of values. Both are stored, the values as
 * plain strings, so that the text can be built again when the language changes. `Setup` only
 * stores the format, while `SetText` stores the values and shows the result. `Awake` and the
 * language event look up the translation first and then show whatever can be shown.
 */
#include "framework/ui/TextSetter.h"

#include "engine/render/text/RichText.h"
#include "framework/core/Converter.h"
#include "framework/core/FindService.h"
#include "framework/core/ILocalization.h"
#include "framework/core/Logger.h"
#include "framework/core/StringUtils.h"

namespace framework {
namespace {

/// Escapes each "<" before a placeholder: in "<{0}>", a name such as "b" would otherwise become a formatting
/// tag.
std::string EscapeBeforePlaces(std::string format) {
    const std::string escaped = engine::EscapeRichText("<");
    // The search goes on after the replacement, so it ends even if the escaped form contains "<"
    // itself.
    for (std::size_t at = 0; (at = format.find("<{", at)) != std::string::npos; at += escaped.size())
        format.replace(at, 1, escaped);
    return format;
}

}  // namespace

void TextSetter::Describe(engine::Descriptor<TextSetter>& d) {
    d.Fields<&TextSetter::_translationTag, &TextSetter::_textFormat, &TextSetter::_label,
             &TextSetter::_formatting, &TextSetter::_parameters>();
}

void TextSetter::Setup(const std::string& translationTag, const std::string& textFormat) {
    _translationTag = translationTag;
    auto* const localization = FindService<ILocalization>();
    std::string translation;
    _isTranslated =
        localization && !translationTag.empty() && localization->TryTranslate(translation, translationTag);
    _textFormat = _isTranslated ? translation : textFormat;
}

void TextSetter::SetText(std::span<const FormatArgument> parameters) {
    std::vector<std::string> texts;
    texts.reserve(parameters.size());
    for (const FormatArgument& parameter : parameters) texts.push_back(ToText(parameter));
    _parameters = std::move(texts);
    ShowParameters();
}

void TextSetter::OnEvent(const LocalizationChangedEvent& /*event*/) {
    ShowTranslation();
}

void TextSetter::Awake() {
    ShowTranslation();
    Listen(this);
}

void TextSetter::OnDestroy() {
    StopListening(this);
}

void TextSetter::ShowTranslation() {
    if (!_translationTag.empty()) {
        auto* const localization = FindService<ILocalization>();
        std::string translation;
        // Without the service, only the values are shown. If the service has no translation for
        // the tag, the format stays as it was.
        if (!localization)
            _textFormat.clear();
        else if (localization->TryTranslate(translation, _translationTag)) {
            _textFormat = translation;
            _isTranslated = true;
        }
    }
    // A text without {0} needs no values and is shown at once. A text with {0} but no values yet
    // leaves the label unchanged until `SetText` is called.
    if (!_textFormat.empty() && _textFormat.find("{0}") == std::string::npos) {
        Show(_textFormat);
        _parameters.clear();
    } else if (!_parameters.empty()) {
        ShowParameters();
    }
}

void TextSetter::ShowParameters() {
    std::vector<std::string> texts;
    texts.reserve(_parameters.size());
    // A value that fills the whole label has no text around it to protect.
    const bool isAlone = _textFormat == "{0}" || (_textFormat.empty() && _parameters.size() == 1);
    const bool hasTags = HasTags();
    for (const std::string& parameter : _parameters) {
        // Formatting comes before escaping because it has to read the bare number.
        std::string text = FormatParameter(parameter);
        if (hasTags) text = engine::EscapeRichText(text);
        // A right-to-left name would change the order of the text around it.
        if (!isAlone && engine::AffectsTextDirection(text)) text = engine::IsolateDirection(text);
        texts.push_back(std::move(text));
    }

    if (_textFormat.empty()) {
        std::string joined;
        for (std::size_t i = 0; i < texts.size(); ++i) joined.append(i == 0 ? "" : " ").append(texts[i]);
        return Show(joined);
    }
    const std::vector<FormatArgument> arguments(texts.begin(), texts.end());
    std::string problem;
    // The escaped format is a copy. `_textFormat` stays unescaped, so showing the text again
    // doesn't escape it twice.
    const std::string format = hasTags ? EscapeBeforePlaces(_textFormat) : _textFormat;
    const std::optional<std::string> text = TryFormat(format, arguments, &problem);
    // If formatting fails, the player sees the format with its placeholders, and the log gets the
    // reason.
    Show(text.value_or(_textFormat));
    if (text) return;
    if (Logger* const log = Services::Log())
        log->Error("Error while formatting text.", &Owner(),
                   {SafeFormat("Exception: {0}", problem), "Format: " + _textFormat,
                    "Text tag: " + _translationTag, SafeFormat("Parameters count: {0}", texts.size())});
}

std::string TextSetter::FormatParameter(const std::string& parameter) const {
    if (_formatting == TextFormatting::None) return parameter;
    // Values that aren't whole numbers, such as names, pass through unchanged.
    const auto number = Converter::TryConvert<std::int64_t>(parameter);
    if (!number) return parameter;
    // 12340 becomes +12.34k, but 0 gets no plus.
    const bool hasPlus = _formatting == TextFormatting::NumberWithSymbolsSigned && *number > 0;
    return (hasPlus ? "+" : "") + StringUtils::FormatBigNumberWithSymbols(*number);
}

bool TextSetter::HasTags() const {
    const engine::Label* const label = FindLabel();
    // A translation with "<" counts as rich text even on a plain label. Any other text needs a
    // label that is rich already.
    return (label && label->IsRich()) || (_isTranslated && _textFormat.find('<') != std::string::npos);
}

void TextSetter::Show(const std::string& text) {
    engine::Label* const label = FindLabel();
    if (!label) return;
    HasTags() ? label->SetRichText(text) : label->SetText(text);
}

engine::Label* TextSetter::FindLabel() const {
    // The lookup is repeated on each call, so the label on the node may be added or replaced
    // later.
    return _label ? _label.Get() : Owner().Get<engine::Label>();
}

}  // namespace framework

// The header declares these two instantiations `extern`, so they must be defined in exactly one
// place. Without them, code that uses them wouldn't link.
template class engine::FieldOf<engine::Ref<framework::TextSetter>>;
template class engine::detail::MemberField<engine::Ref<framework::TextSetter>>;
