#pragma once

#include <functional>
#include <memory>

#include "framework/core/IEventListener.h"
#include "framework/core/ILocalization.h"
#include "framework/core/ILogger.h"
#include "framework/core/WeakTarget.h"
#include "game/model/ControlNodes.h"

namespace client {

/// The game's texts in the player's language: those of the server, which may change without a new version,
/// before those that the app brings. In each, English stands in for a missing translation.
class Localization final : public framework::ILocalization,
                           public framework::IEventListener<game::model::StaticClientStrings>,
                           public framework::WeakTarget {
public:
    Localization();

    /// From here on missing texts are logged, and those of the server reach what shows already.
    void Initialize(framework::ILogger& logger);
    /// Turns every text into "###", so that those without a tag stand out.
    void SetTestMode(bool enabled) { _testMode = enabled; }

    std::string Translate(std::string_view tag,
                          std::span<const framework::FormatArgument> args = {}) override;
    bool TryTranslate(std::string& result, std::string_view tag,
                      std::span<const framework::FormatArgument> args = {}) override;

    void OnEvent(const game::model::StaticClientStrings&) override;

    /// Puts texts in the place of tags such as {{T_GUILD}}, which messages written by the server may hold.
    static std::string ReplaceServerTags(std::string_view message);

private:
    /// Without arguments put in.
    framework::Text Find(std::string_view tag) const;
    void Warn(std::string_view text) const;

    std::shared_ptr<const game::model::StaticClientStrings> _local;
    std::unique_ptr<framework::ILogger> _logger;
    bool _testMode = false;
};

}  // namespace client
