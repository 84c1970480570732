/*
 * Builds a request as a JSON object. The constructor adds the common values and, for the `Logged`
 * group, the token and the tutorial's progress. Callers may add more before `ToText` writes it for
 * sending. `Content` writes a variant that serves as a key for comparing requests.
 */
#include "game/network/NetworkMessage.h"

#include <atomic>

#include "framework/core/DeviceInfo.h"
#include "framework/core/FindService.h"
#include "framework/core/GameVersion.h"
#include "framework/core/ITutorialStatus.h"
#include "framework/core/LoggerWrapper.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/StringValidator.h"
#include "game/localdata/LocalDataManager.h"

namespace game {
namespace {

int NextId() {
    // Atomic, so that requests created on different threads still get different ids.
    static std::atomic<int> lastId = 0;
    return ++lastId;
}

std::string FullName(RequestGroup group, std::string_view name) {
    // Indexed by the value of `RequestGroup`, so the order must match the enum.
    static constexpr std::string_view PREFIXES[] = {"", "logged/", "unlogged/"};
    return std::string(PREFIXES[static_cast<std::size_t>(group)]).append(name);
}

}  // namespace

NetworkMessage::NetworkMessage(RequestGroup group, std::string_view name, bool isBlocking)
    : _id(NextId()), _isBlocking(isBlocking), _fullName(FullName(group, name)) {
    Add("req_id", _id);
    Add("version", framework::GameVersion::VersionString());
    Add("platform", framework::DeviceInfo::PlatformName);
    if (group != RequestGroup::Logged) return;
    AddToken(name);
    AddTutorialParams(name);
}

void NetworkMessage::Add(std::string_view key, framework::Json value) {
    if (value.IsNull()) return;
    if (const std::string* text = value.AsText())
        value = framework::StringValidator::GetUTF8OnlyString(*text);
    _data.Set(key, std::move(value));
}

std::string NetworkMessage::Content() const {
    framework::Json object = _data;
    // These values can differ between requests for the same thing: without them, requests 7 and 9
    // give equal strings. The token stays in, which keeps players apart.
    for (const char* const once : {"req_id", "launch_time"}) object.Remove(once);
    return _fullName + object.Write();
}

std::string NetworkMessage::ToText() const {
    framework::Json object = _data;
    // Set on a copy and last, so it replaces a "task" that was passed to `Add`.
    object.Set("task", _fullName);
    return object.Write();
}

void NetworkMessage::AddToken(std::string_view name) {
    auto* const localData = framework::FindService<LocalDataManager>();
    const LocalDataManager::Text token = localData ? localData->token.Get() : std::nullopt;
    if (token) return Add("token", *token);
    // The request is still created, just without a token.
    if (framework::Services::Initialized())
        framework::LoggerWrapper(*framework::Services::Log(), "GAME")
            .Warning("empty param token addition in " + std::string(name));
}

void NetworkMessage::AddTutorialParams(std::string_view name) {
    const auto* const tutorials = framework::FindService<framework::ITutorialStatus>();
    const auto progress = tutorials ? tutorials->Progress() : std::nullopt;
    // An empty `saveOnEndpoint` adds the progress to each logged request. Otherwise only the
    // request with that name carries it, compared without the prefix: "player/openchest", not
    // "logged/player/openchest".
    if (!progress || (!progress->saveOnEndpoint.empty() && progress->saveOnEndpoint != name)) return;
    Add("tut_ver", progress->version);
    Add("step_no", progress->stepNo);
    Add("step_all", progress->totalSteps);
    if (!progress->stepName.empty()) Add("step_name", progress->stepName);
    if (progress->returnToStep) Add("return_to_step", *progress->returnToStep);
}

}  // namespace game
