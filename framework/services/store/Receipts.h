#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
struct Purchase;
}

/// Reads the receipts of Android's store.
namespace framework::Receipts {

/// The JSON that the store has signed, and the signature.
struct Payload {
    std::string data;
    std::string signature;
};

/// Returns nothing if the string isn't a receipt of Android's store.
std::optional<Payload> ReadPayload(std::string_view receipt);
/// Returns the order id or, if the receipt has none, the store's transaction id.
std::string GetOrderId(const platform::Purchase& purchase);
/// Returns all ids from the store that the game server may use for the purchase.
std::vector<std::string> GetAllIds(const platform::Purchase& purchase);
/// Returns the token with which the store identifies the purchase, a secret. Empty if the receipt has none.
std::string GetToken(const platform::Purchase& purchase);
/// Returns the data that the game server needs to verify a purchase, as JSON. Nothing if the receipt isn't
/// valid.
std::optional<std::string> GetVerificationObject(std::string_view receipt);

}  // namespace framework::Receipts
