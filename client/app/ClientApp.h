#pragma once

#include "engine/app/App.h"

namespace client {

/// The game as a program: the engine with the client's components and content, and its first scene open.
class ClientApp {
public:
    explicit ClientApp(const engine::DisplayConfig& display, const engine::TimeSource* time = nullptr);

    engine::Engine& GetEngine() { return _app.GetEngine(); }

private:
    engine::App _app;
};

}  // namespace client
