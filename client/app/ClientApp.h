#pragma once

#include "client/app/OutsideServices.h"
#include "engine/app/App.h"
#include "platform/http/CurlHttp.h"
#include "platform/keystore/FileKeyStore.h"
#include "platform/system/HostSystem.h"

namespace client {

/// The whole program: the engine with the client's components and content, and with the first scene loaded.
class ClientApp {
public:
    explicit ClientApp(const engine::DisplayConfig& display, const engine::TimeSource* time = nullptr);
    /// Destroys the scene first, because the game may use the outside services until its end.
    ~ClientApp() { GetEngine().GetScene().DestroyAll(); }

    /// Registers all types that the game's content can use, except the engine's own.
    static void RegisterTypes(engine::TypeRegistry& types);

    engine::Engine& GetEngine() { return _app.GetEngine(); }

private:
    platform::FileKeyStore _keyStore;
    engine::App _app;
    platform::CurlHttp _http{[this](std::function<void()> action) { GetEngine().Post(std::move(action)); }};
    platform::HostSystem _system{_app.GetEngine()};
    OutsideServices _outside;
};

}  // namespace client
