#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/EnumNames.h"

namespace framework {

enum class PaymentTransactionResult : std::int32_t {
    Unknown = 0,
    Empty = 1,
    /// The only result that counts as success.
    Ok = 2,
    Error = 3,
    /// All purchases that are still open at the store must be confirmed there.
    FixAll = 4
};

/// A purchase that the server has accepted.
struct ConfirmedTransaction {
    std::string transactionId;
    std::string storeProductId;
    std::uint32_t subId = 0;
    std::string price;
};

/// The server's decision about one or more purchases.
class IPaymentStatus {
public:
    virtual ~IPaymentStatus() = default;

    virtual PaymentTransactionResult Result() const = 0;
    virtual const std::vector<ConfirmedTransaction>& ConfirmedTransactions() const = 0;
    /// The ids of the purchases that the server has refused.
    virtual const std::vector<std::string>& ErrorTransactions() const = 0;
};

}  // namespace framework

template <>
struct engine::EnumNames<framework::PaymentTransactionResult> {
    using Result = framework::PaymentTransactionResult;
    static constexpr std::pair<std::string_view, Result> VALUES[] = {{"Unknown", Result::Unknown},
                                                                     {"Empty", Result::Empty},
                                                                     {"Ok", Result::Ok},
                                                                     {"Error", Result::Error},
                                                                     {"FixAll", Result::FixAll}};
};
