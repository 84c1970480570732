#pragma once

#include "client/heroes/LastOnlineTimeIndicator.h"
#include "client/heroes/UserAvatar.h"

namespace game::model {
class GuildApplication;
}

namespace client {

/// A player's application to the guild, with buttons to accept or reject it.
class GuildApplicationSlot final : public engine::Component {
public:
    static void Describe(engine::Descriptor<GuildApplicationSlot>& d);

    void Setup(const game::model::GuildApplication& application);

    void Accept() { Answer(true); }
    void Reject() { Answer(false); }

private:
    void Answer(bool isWelcome);

    engine::Ref<UserAvatar> _avatar;
    engine::Ref<LastOnlineTimeIndicator> _time;
    engine::Ref<engine::Label> _name;
    std::int64_t _applicationId = 0;
};

}  // namespace client
