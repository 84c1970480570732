#pragma once

#include <chrono>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/EnumNames.h"
#include "server/World.h"

namespace server {

/// The stand-in game server on a thread of its own, listening on this machine only. Every method may be
/// called from any thread and has taken effect when it returns.
class GameServer {
public:
    /// How the server tells what a request has brought, and what else happens. A refusal is always one
    /// update.
    enum class Habit {
        AllInReply,
        /// The reply follows the data a moment later.
        DataFirst,
        /// The data follow the reply a moment later.
        StatusFirst,
        /// Each key of the data is an update of its own, before the reply. Only a new level comes in one with
        /// the roll that brings it, or else nobody could tell that it does.
        KeyByKey,
        /// As the first, but a login tells only what no other request asks for.
        BriefLogin,
        /// As the first, but news of people, guilds and battles name only what differs from what the client
        /// has been told.
        BriefNews,
    };
    struct Options {
        World::Settings world;
        /// 0: any free one.
        std::uint16_t port = 0;
        Habit habit = Habit::AllInReply;
    };
    /// What becomes of a request instead of a prompt answer.
    struct Reaction {
        std::chrono::milliseconds delay{0};
        /// The answer waits until `Behave`.
        bool isHeld = false;
        /// The request is carried out, but nobody hears of it.
        bool isSilent = false;
        /// The request is carried out, but the answer says no more than that.
        bool isBare = false;
        /// The connection ends instead; with `isSilent`, once the request is carried out.
        bool isHangingUp = false;
        /// The request is refused with this text.
        std::string error;
        /// Goes into the reply as well, such as {"forceinit": 1}.
        Json more = Json::Object();
        /// Holds from the n-th such request on.
        int from = 1;
        int times = 1;
    };
    static constexpr int ALWAYS = std::numeric_limits<int>::max();

    /// What becomes of an HTTP request.
    struct HttpFault {
        /// Comes instead of the answer, and nothing is carried out; 0 for the real answer.
        unsigned status = 0;
        std::chrono::milliseconds delay{0};
        /// Nothing comes until `Behave`.
        bool isHeld = false;
        /// Only half of the answer comes. Then the connection ends ...
        bool isCutOff = false;
        /// ... or falls silent.
        bool isStalling = false;
        /// The answer has its full length, but some of it is wrong.
        bool isDamaged = false;
        int from = 1;
        int times = ALWAYS;
    };

    GameServer();
    explicit GameServer(Options options);
    ~GameServer();

    std::string WebSocketUrl() const;
    /// Ends in "/".
    std::string HttpUrl() const;
    std::uint16_t Port() const;

    /// Holds for the next requests with this task ("logged/battle/move"), or for any with an empty one.
    void React(const std::string& task, Reaction reaction);
    /// Holds for requests whose path begins so ("/assets/", "/" for all). Of several
    /// that fit the first one holds.
    void FailHttp(const std::string& path, HttpFault fault);
    /// Forgets all reactions and faults.
    void Behave();
    /// Answers upgrades with this HTTP status; 0 accepts them again.
    void RefuseUpgrades(unsigned status);
    /// Ends all connections, with or without a closing handshake; the next ones are welcome.
    void HangUp(bool isPolite = false);
    /// Nothing listens any more, until ComeBack.
    void GoDown();
    /// As a network that swallows everything: whoever is connected or connects hears neither an answer nor an
    /// end, until ComeBack, which ends these connections. Nothing that was said meanwhile has arrived.
    void FallSilent();
    void ComeBack();
    /// Sends these bytes to everybody as they are.
    void SendRaw(const std::string& frame, bool isText = true);

    /// The requests so far, as they came; of very many the latest. An HTTP request has the task "GET /path",
    /// and a form that was sent lies in "form" field by field, with files under the files' names.
    std::vector<Json> Requests() const;
    std::vector<std::string> Tasks() const;
    void ForgetRequests();

    /// While a part of an answer may have yet to reach a client that has the other.
    bool IsTelling() const;

    /// Looks into the world or changes it; who is connected hears of it at once.
    void With(const std::function<void(World&)>& action);

private:
    class Service;
    std::unique_ptr<Service> _service;
};

}  // namespace server

template <>
struct engine::EnumNames<server::GameServer::Habit> {
    using Habit = server::GameServer::Habit;
    static constexpr std::pair<std::string_view, Habit> VALUES[] = {
        {"AllInReply", Habit::AllInReply},   {"DataFirst", Habit::DataFirst},
        {"StatusFirst", Habit::StatusFirst}, {"KeyByKey", Habit::KeyByKey},
        {"BriefLogin", Habit::BriefLogin},   {"BriefNews", Habit::BriefNews}};
};
