#pragma once

#include <functional>
#include <memory>

#include "framework/core/IEventListener.h"
#include "framework/core/ILocalization.h"
#include "framework/core/ILogger.h"
#include "framework/core/WeakTarget.h"
#include "game/model/ControlNodes.h"

namespace client {

/// The game's texts in the player's language. The server's texts, which can change without a new version of
/// the app, take precedence over those in the app. In both, English replaces missing translations.
class Localization final : public framework::ILocalization,
                           public framework::IEventListener<game::model::StaticClientStrings>,
                           public framework::WeakTarget {
public:
    Localization();

    /// Starts to log missing texts, and to update the texts on screen when the server sends new ones.
    void Initialize(framework::ILogger& logger);
    /// Replaces all translations with "###", so that texts without a tag stand out.
    void SetTestMode(bool enabled) { _testMode = enabled; }

    std::string Translate(std::string_view tag,
                          std::span<const framework::FormatArgument> args = {}) override;
    bool TryTranslate(std::string& result, std::string_view tag,
                      std::span<const framework::FormatArgument> args = {}) override;

    void OnEvent(const game::model::StaticClientStrings&) override;

    /// Replaces tags such as {{T_GUILD}} in a message from the server with their texts.
    static std::string ReplaceServerTags(std::string_view message);

private:
    /// The translation, still with its placeholders. Empty if there is none.
    framework::Text Find(std::string_view tag) const;
    void Warn(std::string_view text) const;

    std::shared_ptr<const game::model::StaticClientStrings> _local;
    std::unique_ptr<framework::ILogger> _logger;
    bool _testMode = false;
};

}  // namespace client
