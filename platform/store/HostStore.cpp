#include "platform/store/HostStore.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "platform/JsonFields.h"
#include "platform/RandomId.h"

namespace platform {
namespace {

using engine::Json;

constexpr float ANSWER_SECONDS = 0.1f;

std::string ToHex(const unsigned char* bytes, std::size_t count) {
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string text;
    for (std::size_t i = 0; i < count; ++i) {
        text += DIGITS[bytes[i] >> 4];
        text += DIGITS[bytes[i] & 15];
    }
    return text;
}

}  // namespace

HostStore::HostStore(engine::Engine& engine, const std::filesystem::path& folder,
                     std::shared_ptr<const HostStoreSettings> settings)
    : _engine(engine), _file(folder / "orders.json"), _settings(std::move(settings)), _later(engine) {
    LoadOrders();
    _engine.Provide<IPurchases>(*this);
}

HostStore::~HostStore() {
    _engine.Withdraw<IPurchases>();
}

void HostStore::Connect(std::vector<ProductDefinition> products, IPurchaseListener& listener) {
    _listener = &listener;
    if (std::exchange(_isConnecting, true)) return;
    _later.Add(ANSWER_SECONDS, [this, asked = std::move(products)] { FinishConnecting(asked); });
}

void HostStore::Buy(const std::string& productId) {
    _later.Add(_settings ? _settings->dialogSeconds : 0, [this, productId] { FinishBuying(productId); });
}

void HostStore::Confirm(const std::string& transactionId) {
    _later.Add(ANSWER_SECONDS, [this, transactionId] {
        const auto order = std::ranges::find(_orders, transactionId, &Order::token);
        if (order == _orders.end()) return;
        order->isConfirmed = true;
        SaveOrders();
    });
}

void HostStore::FinishConnecting(const std::vector<ProductDefinition>& products) {
    _isConnecting = false;
    if (!_listener) return;
    if (!_isAvailable || !_settings) return _listener->OnStoreUnavailable("there is no store");
    _products.clear();
    for (const ProductDefinition& definition : products)
        if (std::optional<Product> product = FindProduct(definition)) _products.push_back(*product);
    _listener->OnStoreReady();

    std::vector<Purchase> unconfirmed;
    for (const Order& order : _orders)
        if (!order.isConfirmed) unconfirmed.push_back(PurchaseOf(order));
    for (const Purchase& purchase : unconfirmed)
        if (_listener) _listener->OnBought(purchase);
}

void HostStore::FinishBuying(const std::string& productId) {
    std::optional<PurchaseFailure> failure = FindFailure(productId);
    if (!failure) {
        const std::chrono::seconds now =
            std::chrono::floor<std::chrono::seconds>(_engine.GetClock().Wall().time_since_epoch());
        _orders.push_back({.id = "HOST-" + MakeRandomId(),
                           .productId = productId,
                           .token = MakeRandomId(),
                           .seconds = now.count()});
        if (!SaveOrders()) {
            // Don't charge the player for an order that couldn't be saved.
            _orders.pop_back();
            failure = PurchaseFailure::Unknown;
        }
    }
    if (!_listener) return;
    failure ? _listener->OnPurchaseFailed(productId, *failure)
            : _listener->OnBought(PurchaseOf(_orders.back()));
}

std::optional<PurchaseFailure> HostStore::FindFailure(const std::string& productId) const {
    if (!_isAvailable) return PurchaseFailure::Unavailable;
    const auto isThis = [&](const Product& product) { return product.definition.id == productId; };
    if (std::ranges::none_of(_products, isThis)) return PurchaseFailure::UnknownProduct;
    const auto isOpen = [&](const Order& order) {
        return order.productId == productId && !order.isConfirmed;
    };
    if (std::ranges::any_of(_orders, isOpen)) return PurchaseFailure::StillUnconfirmed;
    return _failure;
}

std::optional<Product> HostStore::FindProduct(const ProductDefinition& definition) const {
    for (const std::string& app : _settings->apps) {
        for (const HostStoreSettings::ProductData& data : _settings->products) {
            if (definition.id != app + "." + data.id) continue;
            char price[32];
            std::snprintf(price, sizeof price, "%.2f", data.price);
            return Product{.definition = definition,
                           .title = data.title,
                           .description = data.description,
                           .price = data.price,
                           .currency = _settings->currency,
                           .priceText = _settings->currencySymbol + price};
        }
    }
    return std::nullopt;
}

Purchase HostStore::PurchaseOf(const Order& order) const {
    const std::string app = order.productId.substr(0, order.productId.rfind('.'));
    const Json data = Json::Object({{"orderId", order.id},
                                    {"packageName", app},
                                    {"productId", order.productId},
                                    {"purchaseTime", order.seconds * 1000},
                                    {"purchaseState", 0},
                                    {"purchaseToken", order.token},
                                    {"autoRenewing", false}});
    const Json payload = Json::Object({{"json", data.Write()}, {"signature", Sign(order)}});
    const Json receipt =
        Json::Object({{"Store", "Host"}, {"TransactionID", order.token}, {"Payload", payload.Write()}});
    return {.productId = order.productId, .transactionId = order.token, .receipt = receipt.Write()};
}

std::string HostStore::Sign(const Order& order) const {
    const std::string text =
        order.id + "\n" + order.productId + "\n" + std::to_string(order.seconds * 1000) + "\n" + order.token;
    const std::string& key = _settings->receiptKey;
    std::array<unsigned char, EVP_MAX_MD_SIZE> signature;
    unsigned int size = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), signature.data(), &size);
    return ToHex(signature.data(), size);
}

void HostStore::LoadOrders() {
    if (!std::filesystem::exists(_file)) return;
    std::string error;
    const std::optional<std::string> text = engine::ReadFile(_file, &error);
    if (!text) return engine::log::Error("store: " + error);
    try {
        const Json orders = Json::Parse(*text, _file.string());
        for (const Json& order : orders.Items()) {
            _orders.push_back(
                {.id = TextOf(order, "id"),
                 .productId = TextOf(order, "productId"),
                 .token = TextOf(order, "token"),
                 .seconds = NumberOf(order, "seconds"),
                 .isConfirmed = order.Find("isConfirmed") && *order.Find("isConfirmed") == true});
        }
    } catch (const engine::DataError& damage) {
        engine::log::Error(std::string("store: ") + damage.what());
    }
}

bool HostStore::SaveOrders() const {
    Json orders = Json::List();
    for (const Order& order : _orders)
        orders.Add(Json::Object({{"id", order.id},
                                 {"productId", order.productId},
                                 {"token", order.token},
                                 {"seconds", order.seconds},
                                 {"isConfirmed", order.isConfirmed}}));
    std::string error;
    if (engine::WriteFile(_file, orders.Write(1), &error, {.isSynced = true})) return true;
    engine::log::Error("store: " + error);
    return false;
}

}  // namespace platform
