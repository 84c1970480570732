/*
 * Runs a websocket connection: it creates the client from the configured address, sends messages
 * through it and passes parsed responses to the data warehouse. A shared pointer must own the
 * handler before `Connect` is called, because the client's callbacks reach it through weak
 * references. Closing and failing both take out the whole set of callbacks, so at most one of
 * these events is reported, and none after `Close`.
 */
#include "game/network/ConnectionHandler.h"

#include <utility>

#include "framework/core/DeviceInfo.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/Services.h"
#include "framework/websockets/Client.h"
#include "game/model/GameDataWarehouse.h"
#include "game/network/DataParser.h"
#include "game/network/NetworkSettings.h"

namespace game {
namespace {

using framework::DeviceInfo;

constexpr int BAD_GATEWAY = 502;

platform::LogLevel GetLogLevel() {
    // Checked first, so a production build logs only errors whatever the editor flag says.
    if (DeviceInfo::IsProdBuild) return platform::LogLevel::Error;
    return DeviceInfo::IsEditor ? platform::LogLevel::All : platform::LogLevel::Warning;
}

}  // namespace

ConnectionHandler::ConnectionHandler(std::shared_ptr<framework::ILogger> logger, Callbacks callbacks,
                                     model::GameDataWarehouse& dataWarehouse)
    : _logger(std::move(logger)), _callbacks(std::move(callbacks)), _dataWarehouse(dataWarehouse) {}

void ConnectionHandler::Connect(const NetworkSettings& networkSettings,
                                const framework::ConnectionConfig& config) {
    const framework::Text url = networkSettings.GetWebSocketsUrl();
    const auto address = platform::WebSocketAddress::Parse(url.value_or(""));
    if (!address) return _logger->Error("cannot connect, invalid server address: " + url.value_or("(none)"));

    // The client may still call back when this object has already been destroyed.
    const auto calling = [weak = weak_from_this()](void (ConnectionHandler::*method)()) {
        return [weak, method] {
            if (const auto self = weak.lock()) ((*self).*method)();
        };
    };
    // Works in two steps: the reader parses a frame without touching the handler, and the function
    // it returns delivers the result. That function moves the response out, so it can deliver it
    // only once.
    auto reader = [weak = weak_from_this(), parser = DataParser(_logger)](std::string_view frame) {
        const auto response = std::make_shared<model::NetworkResponse>(parser.Parse(frame));
        return [weak, response] {
            if (const auto self = weak.lock()) self->OnDataReceived(std::move(*response));
        };
    };
    _client = std::make_shared<framework::Client>(
        *address, *_logger, framework::Services::Core()->BackgroundWorker(), std::move(reader), GetLogLevel(),
        std::string(DataParser::SEPARATOR), config);
    _client->Connect(calling(&ConnectionHandler::OnOpened), calling(&ConnectionHandler::OnClosed),
                     calling(&ConnectionHandler::OnFailed));
    _logger->Info(framework::SafeFormat("connection created (id:{0})", _client->Id()));
}

void ConnectionHandler::Close() {
    // Dropped before the client is closed, so that an event caused by closing finds nothing to
    // call.
    _callbacks = {};
    if (const auto client = std::exchange(_client, nullptr)) client->Close();
}

bool ConnectionHandler::Send(std::string message) {
    if (!IsConnected()) {
        _logger->Info("cannot send, client is not connected");
        return false;
    }
    if (DeviceInfo::IsProdBuild || delayMilliseconds < 1) return _client->SendBinary(std::move(message));
    // The client is checked again after the delay because the connection may have ended meanwhile.
    // The result true therefore means only that the message was scheduled.
    framework::Services::Core()->CallDelayer().TryToDelayCall(
        delayMilliseconds, [weak = weak_from_this(), message = std::move(message)] {
            if (const auto self = weak.lock(); self && self->_client) self->_client->SendBinary(message);
        });
    return true;
}

bool ConnectionHandler::IsConnected() const {
    return _client && _client->IsConnected();
}

bool ConnectionHandler::IsServerSilent() const {
    return _client && _client->IsServerSilent();
}

int ConnectionHandler::Id() const {
    return _client ? _client->Id() : 0;
}

void ConnectionHandler::OnOpened() {
    // Takes out only `onOpen`; the other callbacks are still needed when the connection ends.
    if (const auto onOpen = std::exchange(_callbacks.onOpen, nullptr)) onOpen();
}

void ConnectionHandler::OnClosed() {
    const Callbacks callbacks = std::exchange(_callbacks, {});
    // Reset before the callback runs, so that the callback already sees the handler as
    // disconnected.
    _client = nullptr;
    if (callbacks.onClose) callbacks.onClose();
}

void ConnectionHandler::OnFailed() {
    const Callbacks callbacks = std::exchange(_callbacks, {});
    // Kept in a local variable because the status code is still needed after the member is
    // emptied.
    const auto client = std::exchange(_client, nullptr);
    const bool isServerDown = client && client->StatusCode() == BAD_GATEWAY;
    // Status 502 selects `onServerDown`; any other status, or no client, selects `onError`.
    if (const auto& callback = isServerDown ? callbacks.onServerDown : callbacks.onError) callback();
}

void ConnectionHandler::OnDataReceived(model::NetworkResponse response) {
    // Responses that were still on their way when the connection ended are dropped here.
    if (_client) _dataWarehouse.OnNetworkDataReceived(std::move(response));
}

}  // namespace game
