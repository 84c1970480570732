#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {
struct Purchase;
}

/// The receipts of Android's store.
namespace framework::Receipts {

/// What the store has signed, as JSON, and its signature.
struct Payload {
    std::string data;
    std::string signature;
};

/// Nothing for what is no such receipt.
std::optional<Payload> ReadPayload(std::string_view receipt);
/// By which the game server names the purchase: the order's number or, without such a receipt, the store's
/// own id.
std::string GetOrderId(const platform::Purchase& purchase);
/// What the game server needs to check a purchase.
std::optional<std::string> GetVerificationObject(std::string_view receipt);

}  // namespace framework::Receipts
