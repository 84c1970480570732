#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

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
/// The order's number or, where the receipt has none, the store's own id.
std::string GetOrderId(const platform::Purchase& purchase);
/// All by which the game server may name the purchase, unless it has numbers of its own.
std::vector<std::string> GetNames(const platform::Purchase& purchase);
/// What the game server needs to check a purchase.
std::optional<std::string> GetVerificationObject(std::string_view receipt);

}  // namespace framework::Receipts
