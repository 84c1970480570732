/*
 * Copies the server's answer into the framework's types, so the result holds no references to the
 * game's model.
 */
#include "client/services/ServerPaymentStatus.h"

#include "framework/core/Converter.h"
#include "game/model/Shop.h"

namespace client {

using framework::PaymentTransactionResult;

// A status text that can't be converted gives Unknown instead of failing.
ServerPaymentStatus::ServerPaymentStatus(const game::model::PaymentStatus& answer)
    : _result(framework::Converter::TryConvert<PaymentTransactionResult>(ValueOf(answer.status).value_or(""))
                  .value_or(PaymentTransactionResult::Unknown)) {
    // Missing texts become empty, but a missing subId isn't replaced by a default.
    if (answer.confirmedTransactions)
        for (const auto& transaction : answer.confirmedTransactions->Value())
            _confirmed.push_back({.transactionId = ValueOf(transaction->transactionId).value_or(""),
                                  .storeProductId = ValueOf(transaction->storeProductId).value_or(""),
                                  .subId = ValueOf(transaction->subId),
                                  .price = ValueOf(transaction->price).value_or("")});
    // Unset ids are skipped: "a", unset, "b" gives two entries.
    if (answer.errorTransactions)
        for (const framework::Text& id : answer.errorTransactions->Value())
            if (id) _refused.push_back(*id);
}

}  // namespace client
