/*
 * Unwraps receipts that hold JSON as strings within JSON: the outer receipt contains a payload,
 * which contains the signed data and its signature. `ReadPayload` opens the first two layers, and
 * `ReadVerificationObject` parses the signed data for the functions that return ids, the token or
 * the verification JSON. A layer that can't be read gives an empty result instead of an exception.
 */
#include "framework/services/store/Receipts.h"

#include "framework/localdata/StoredValue.h"
#include "platform/store/IPurchases.h"

namespace framework::Receipts {
namespace {

struct PlatformReceipt {
    std::string payload;

    static constexpr auto MEMBERS = std::make_tuple(std::pair("Payload", &PlatformReceipt::payload));
};

struct SignedPayload {
    std::string signature;
    std::string data;

    static constexpr std::tuple MEMBERS{std::pair("signature", &SignedPayload::signature),
                                        std::pair("json", &SignedPayload::data)};
};

/// The data that the server verifies, with its members in this order. All except the signature are part of
/// the signed data.
struct AndroidPurchaseVerificationObject {
    using Self = AndroidPurchaseVerificationObject;

    std::string orderId;
    std::string productId;
    std::int64_t purchaseTime = 0;
    std::string signature;
    std::string purchaseToken;

    static constexpr std::tuple MEMBERS{
        std::pair("orderId", &Self::orderId), std::pair("productId", &Self::productId),
        std::pair("purchaseTime", &Self::purchaseTime), std::pair("signature", &Self::signature),
        std::pair("purchaseToken", &Self::purchaseToken)};
};

// Turns a `DataError` from parsing or reading into an empty result; other exceptions pass through.
template <class T>
std::optional<T> Read(std::string_view text) {
    try {
        T value;
        StoredValue::Read(Json::Parse(text), value);
        return value;
    } catch (const engine::DataError&) {
        return std::nullopt;
    }
}

std::optional<AndroidPurchaseVerificationObject> ReadVerificationObject(std::string_view receipt) {
    std::optional<Payload> payload = ReadPayload(receipt);
    auto object = payload ? Read<AndroidPurchaseVerificationObject>(payload->data) : std::nullopt;
    // The signature lies beside the signed data, not in it, so it is filled in from the payload.
    if (object) object->signature = std::move(payload->signature);
    return object;
}

}  // namespace

std::optional<Payload> ReadPayload(std::string_view receipt) {
    const auto outer = Read<PlatformReceipt>(receipt);
    auto payload = outer ? Read<SignedPayload>(outer->payload) : std::nullopt;
    // Empty data counts as no receipt, but an empty signature is let through.
    if (!payload || payload->data.empty()) return std::nullopt;
    return Payload{std::move(payload->data), std::move(payload->signature)};
}

std::string GetOrderId(const platform::Purchase& purchase) {
    const auto object = ReadVerificationObject(purchase.receipt);
    // The fallback also covers receipts that can't be read, so each purchase keeps an id to search
    // by.
    return object && !object->orderId.empty() ? object->orderId : purchase.transactionId;
}

std::vector<std::string> GetAllIds(const platform::Purchase& purchase) {
    // The list may repeat an id: with an unreadable receipt and the transaction id "T1", it is
    // "T1" twice.
    std::vector<std::string> ids = {GetOrderId(purchase), purchase.transactionId};
    if (const auto object = ReadVerificationObject(purchase.receipt)) ids.push_back(object->purchaseToken);
    // A missing id or token is an empty string, which identifies no purchase.
    std::erase(ids, "");
    return ids;
}

std::string GetToken(const platform::Purchase& purchase) {
    const auto object = ReadVerificationObject(purchase.receipt);
    return object ? object->purchaseToken : "";
}

std::optional<std::string> GetVerificationObject(std::string_view receipt) {
    const auto object = ReadVerificationObject(receipt);
    // Writes the object anew from its known members, so other fields of the signed data don't
    // reach the server.
    return object ? std::optional(StoredValue::Write(*object).Write()) : std::nullopt;
}

}  // namespace framework::Receipts
