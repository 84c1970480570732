#include "client/chat/ChatRegistration.h"
#include "client/core/PanelPicture.h"
#include "client/core/PanelsManager.h"

namespace client {
namespace {

constexpr PanelPicture PICTURES[] = {
    {PanelType::GuildChat},
    {PanelType::ChatSearchGuildMember},
};

}  // namespace

std::span<const PanelPicture> ChatPictures() {
    return PICTURES;
}

}  // namespace client
