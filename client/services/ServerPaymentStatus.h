#pragma once

#include "framework/core/IEventData.h"
#include "framework/services/store/IPaymentStatus.h"

namespace game::model {
class PaymentStatus;
}

namespace client {

/// What the game server says about a purchase. Raised as an event for each status that arrives, even if there
/// are several at once.
class ServerPaymentStatus final : public framework::IPaymentStatus, public framework::IEventData {
public:
    /// For a status that lists no transactions.
    explicit ServerPaymentStatus(framework::PaymentTransactionResult result) : _result(result) {}
    explicit ServerPaymentStatus(const game::model::PaymentStatus& answer);

    framework::PaymentTransactionResult Result() const override { return _result; }
    const std::vector<framework::ConfirmedTransaction>& ConfirmedTransactions() const override {
        return _confirmed;
    }
    const std::vector<std::string>& ErrorTransactions() const override { return _refused; }

private:
    framework::PaymentTransactionResult _result;
    std::vector<framework::ConfirmedTransaction> _confirmed;
    std::vector<std::string> _refused;
};

}  // namespace client
