/*
 * Turns tags into text in the player's language. `Find` looks in the server's strings first and in
 * the app's own file second, and `TryTranslate` then fills in the arguments. `Initialize` provides
 * the logger, without which warnings are dropped, and subscribes to the server's strings. When
 * these arrive, `OnEvent` announces a changed localization, so that listeners can update texts
 * they took from the file.
 */
#include "client/core/Localization.h"

#include <algorithm>

#include "client/core/GameServices.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "framework/core/EventsHub.h"
#include "framework/core/LocalizationChangedEvent.h"
#include "framework/core/Services.h"
#include "game/localdata/LocalDataManager.h"
#include "game/model/Root.h"

namespace client {
namespace {

using game::model::StaticClientStrings;

constexpr std::string_view FILE = "qx_translations";
constexpr std::string_view DEFAULT_LANG = "en";

// Never returns null: if the file is missing or can't be read, the result is an empty set of
// strings, and lookups in it find nothing.
std::shared_ptr<const StaticClientStrings> LoadLocal() {
    const auto text = engine::Engine::Current().Get<engine::Resources>().TryLoad<std::string>(FILE);
    if (text) {
        try {
            if (auto strings = framework::ReadTree<StaticClientStrings>(*text, FILE)) return strings;
        } catch (const engine::DataError& failure) {
            engine::log::Error(failure.what());
        }
    }
    return std::make_shared<StaticClientStrings>();
}

framework::Text GetTranslation(const StaticClientStrings* strings, std::string_view language,
                               std::string_view tag) {
    if (!strings) return std::nullopt;
    // An empty translation counts as missing. Both languages are tried within one source, so the
    // server's English text wins over a text in the preferred language that only the file
    // contains.
    for (const std::string_view candidate : {language, DEFAULT_LANG})
        if (framework::Text text = strings->Get(candidate, tag); text && !text->empty()) return text;
    return std::nullopt;
}

std::string PreferredLanguage() {
    auto* const settings = GameServices::LocalData();
    std::string language = settings ? settings->preferredLanguage.Get() : std::string(DEFAULT_LANG);
    // Changes only A to Z, whatever the device's locale is: "EN" becomes "en", which is how
    // `DEFAULT_LANG` is written.
    std::ranges::transform(language, language.begin(), [](char c) {
        return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    });
    return language;
}

bool BelongsToTag(char c) {
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '-' || c == '_';
}

/// Whether a string looks like a tag. Templates may also contain the text itself, such as "{0} / 100".
bool IsTag(std::string_view text) {
    // The underscore tells a tag from a plain word: "shop_title" is a tag, "OK" isn't. An empty
    // string isn't one either.
    return std::ranges::all_of(text, BelongsToTag) && text.find('_') != text.npos;
}

}  // namespace

Localization::Localization() : _local(LoadLocal()) {}

void Localization::Initialize(framework::ILogger& logger) {
    _logger = logger.GetWrapper("LOCALIZATION");
    _logger->Info("current lang: " + PreferredLanguage() +
                  "\ndevice lang: " + game::LocalDataManager::GetDefaultLanguage());
    if (auto* const hub = framework::Services::Events()) hub->Subscribe<StaticClientStrings>(this);
}

std::string Localization::Translate(std::string_view tag, std::span<const framework::FormatArgument> args) {
    std::string result;
    TryTranslate(result, tag, args);
    return result;
}

bool Localization::TryTranslate(std::string& result, std::string_view tag,
                                std::span<const framework::FormatArgument> args) {
    framework::Text text = Find(tag);
    if (!text) {
        // The tag itself becomes the result, so text that a template contains directly is shown as
        // it is. The arguments aren't applied to it.
        result = tag;
        return false;
    }
    std::optional<std::string> formatted = framework::TryFormat(*text, args);
    // If the arguments don't fit the text, it is shown with its placeholders, and still counts as
    // translated.
    result = std::move(formatted ? *formatted : *text);
    return true;
}

void Localization::OnEvent(const StaticClientStrings&) {
    framework::Services::Events()->Rise(
        std::make_shared<const framework::LocalizationChangedEvent>(PreferredLanguage()));
}

framework::Text Localization::Find(std::string_view tag) const {
    if (tag.empty()) {
        Warn("No translation tag set");
        return std::nullopt;
    }
    // Comes after the check for an empty tag, so that one is still reported in test mode.
    if (_testMode) return "###";
    const std::string language = PreferredLanguage();
    const game::model::Root* const data = GameServices::Data();
    framework::Text text = GetTranslation(data ? data->staticClientStrings.get() : nullptr, language, tag);
    if (!text) text = GetTranslation(_local.get(), language, tag);
    // Plain text isn't expected to have a translation, so only what looks like a tag is worth a
    // warning.
    if (!text && IsTag(tag)) Warn("There is no translation for tag: " + std::string(tag));
    return text;
}

void Localization::Warn(std::string_view text) const {
    if (_logger) _logger->Warning(text);
}

// Each pass consumes either one character or a whole placeholder. In "Hi {{a_b}}!", three
// characters are copied, the placeholder is replaced, and "!" is copied. Translations go straight
// to the result, so placeholders inside them aren't replaced.
std::string Localization::ReplaceServerTags(std::string_view message) {
    constexpr std::string_view OPENING = "{{", CLOSING = "}}";
    std::string result;
    while (!message.empty()) {
        const std::string_view tagAndRest =
            message.starts_with(OPENING) ? message.substr(OPENING.size()) : std::string_view();
        const auto end = std::ranges::find_if_not(tagAndRest, BelongsToTag);
        const std::string_view tag(tagAndRest.begin(), end);
        // Also true if the message doesn't start with a placeholder, as `tagAndRest` is empty
        // then. Malformed ones such as "{{}}" or "{{a b}}" are copied unchanged. Moving on by a
        // single character matters for "{{{a}}": the first brace is copied, and the rest is a
        // valid placeholder.
        if (tag.empty() || !tagAndRest.substr(tag.size()).starts_with(CLOSING)) {
            result += message.front();
            message.remove_prefix(1);
            continue;
        }
        auto* const localization = GameServices::Localization();
        // Without the service, the bare tag remains, without its braces.
        result += localization ? localization->Translate(tag) : std::string(tag);
        message.remove_prefix(OPENING.size() + tag.size() + CLOSING.size());
    }
    return result;
}

}  // namespace client
