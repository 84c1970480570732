#pragma once

#include "client/home/HomeMessages.h"

namespace client {

/// Welcomes a player who has just joined a guild, except after an accepted application.
class WelcomeInGuildMessage final : public engine::Component {
public:
    static void Describe(engine::Descriptor<WelcomeInGuildMessage>& d);

private:
    void OnEnable() override;

    engine::Ref<HomeMessages> _homeMessage;
};

}  // namespace client
