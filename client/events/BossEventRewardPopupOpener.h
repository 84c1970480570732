#pragma once

#include "client/core/HomePopupOpener.h"
#include "engine/data/Descriptor.h"

namespace client {

/// The rewards for bosses that are gone wait on the home screen until they are collected.
class BossEventRewardPopupOpener final : public HomePopupOpener {
public:
    static void Describe(engine::Descriptor<BossEventRewardPopupOpener>&) {}

    void OpenPopup(std::function<void(bool isOpened)> onOpen, std::function<void()> onClose) override;
};

}  // namespace client
