#pragma once

/// With which the shop opens at one of its sections.
namespace client {

struct ShopPanelScrollToEnergyConfig {};
struct ShopPanelScrollToGemsConfig {};

}  // namespace client
