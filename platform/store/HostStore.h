#pragma once

#include <filesystem>
#include <memory>
#include <optional>

#include "platform/DelayedCalls.h"
#include "platform/store/HostStoreSettings.h"
#include "platform/store/IPurchases.h"

namespace platform {

/// A stand-in for a phone's store. By default, its simulated player pays for everything after a moment.
/// Orders are saved immediately, so that they survive even a crash. Registered with the engine as
/// `IPurchases` while it exists.
class HostStore final : public IPurchases {
public:
    /// `folder` is where orders are saved. If `settings` is null, the store is unavailable.
    HostStore(engine::Engine& engine, const std::filesystem::path& folder,
              std::shared_ptr<const HostStoreSettings> settings);
    ~HostStore() override;
    HostStore(const HostStore&) = delete;
    HostStore& operator=(const HostStore&) = delete;

    /// Makes all further purchases fail with this reason, or succeed again if it is empty.
    void SetFailure(std::optional<PurchaseFailure> failure) { _failure = failure; }
    void SetAvailable(bool isAvailable) { _isAvailable = isAvailable; }

    void Connect(std::vector<ProductDefinition> products, IPurchaseListener& listener) override;
    void Disconnect() override { _listener = nullptr; }
    const std::vector<Product>& Products() const override { return _products; }
    void Buy(const std::string& productId) override;
    void Confirm(const std::string& transactionId) override;

private:
    struct Order {
        std::string id;
        std::string productId;
        std::string token;
        std::int64_t seconds = 0;
        bool isConfirmed = false;
    };

    void FinishConnecting(const std::vector<ProductDefinition>& products);
    void FinishBuying(const std::string& productId);
    std::optional<PurchaseFailure> FindFailure(const std::string& productId) const;
    std::optional<Product> FindProduct(const ProductDefinition& definition) const;

    Purchase PurchaseOf(const Order& order) const;
    std::string Sign(const Order& order) const;
    void LoadOrders();
    bool SaveOrders() const;

    engine::Engine& _engine;
    const std::filesystem::path _file;
    const std::shared_ptr<const HostStoreSettings> _settings;
    std::optional<PurchaseFailure> _failure;
    bool _isAvailable = true;

    IPurchaseListener* _listener = nullptr;
    bool _isConnecting = false;
    std::vector<Product> _products;
    /// All orders that were ever paid for, confirmed or not.
    std::vector<Order> _orders;
    DelayedCalls _later;
};

}  // namespace platform
