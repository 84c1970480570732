/*
 * Declares an error reporter that supplies its own player id, token and address, and reacts to
 * player events.
 */
#pragma once

#include "framework/core/Listens.h"
#include "framework/services/errors/ErrorLoggerInitializer.h"

namespace game::model {
// Used here only by reference and as a template argument, so the declaration is enough and the
// model's header isn't needed.
class Player;
}

namespace client {

/// Reports errors, by default to the game's server.
class ErrorLoggerInitializer final : public framework::ErrorLoggerInitializer,
                                     public framework::Listens<game::model::Player> {
public:
    static void Describe(engine::Descriptor<ErrorLoggerInitializer>& d);

    void OnEvent(const game::model::Player& player) override;

private:
    void Awake() override;
    std::string GetPlayerId() const override;
    std::string GetPlayerToken() const override;
    std::string GetBackendUri() const override;
};

}  // namespace client
