#include "client/services/StoreInitializer.h"

#include "client/core/GameServices.h"
#include "client/services/ServerPaymentStatus.h"
#include "framework/core/Logger.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/analytics/Analytics.h"
#include "framework/services/store/Store.h"
#include "game/actions/Gameplay.h"

namespace client {
namespace {

using framework::IOffer;
using framework::IStoreClient;
using framework::PaymentTransactionResult;
using game::model::PaymentEventData;
using game::model::RaiseEvent;

/// For requests that answer with a yes or no.
game::ResultCallback TellResult(IStoreClient::PaymentCallback onStatus) {
    return [onStatus = std::move(onStatus)](bool success) {
        if (onStatus)
            onStatus(ServerPaymentStatus(success ? PaymentTransactionResult::Ok
                                                 : PaymentTransactionResult::Error));
    };
}

/// What the player reads. Empty for a result that nobody knows.
std::string_view Describe(PaymentTransactionResult result) {
    switch (result) {
        case PaymentTransactionResult::Empty:
            return "empty transaction";
        case PaymentTransactionResult::Ok:
            return "Payment successful!";
        case PaymentTransactionResult::Error:
            return "payment error";
        case PaymentTransactionResult::FixAll:
            return "fixing all transactions";
        default:
            return {};
    }
}

}  // namespace

void StoreInitializer::Describe(engine::Descriptor<StoreInitializer>& d) {
    d.RequiredFields<&StoreInitializer::_settings>();
}

void StoreInitializer::Setup() {
    if (GameServices::GetService<IStoreClient>()) return;
    framework::Store::Create(*framework::Services::Core(), *this,
                             GameServices::GetService<framework::Analytics>());
}

void StoreInitializer::OnTransactionStart() {
    RaiseEvent<PaymentEventData>(PaymentEventData::StateType::Started);
}

void StoreInitializer::OnTransactionEnd() {
    // The player waits for all of them.
    if (!_verifications.empty()) return;
    RaiseEvent<PaymentEventData>(PaymentEventData::StateType::Finished);
}

void StoreInitializer::AddPendingTransaction(std::shared_ptr<const IOffer> offer,
                                             std::function<void(bool success)> onFinish) {
    if (auto* const game = GameServices::Gameplay())
        game->shopActions.AddPendingTransaction(offer->StoreProductId(), offer->SubId(), std::move(onFinish));
}

void StoreInitializer::BuyVerification(std::string transactionData, PaymentCallback verificationStatus) {
    OnTransactionStart();
    // The store may deliver a purchase again while the server is still looking at it.
    if (std::ranges::find(_verifications, transactionData, &Verification::transactionData) !=
        _verifications.end())
        return;
    _verifications.push_back({transactionData, std::move(verificationStatus)});
    // The login asks about all that is in the list.
    if (_isLoggedIn) Ask(transactionData);
}

void StoreInitializer::OnCannotVerifyTransaction() {
    RaiseEvent<game::model::ErrorEventData>("Cannot verify transaction");
}

void StoreInitializer::ClaimFreeOffer(std::shared_ptr<const IOffer> offer, PaymentCallback onFinish) {
    if (auto* const game = GameServices::Gameplay())
        game->shopActions.BuyFreeOffer(offer->Id(), TellResult(std::move(onFinish)));
}

void StoreInitializer::SendFakeBuyRequest(std::shared_ptr<const IOffer> offer, PaymentCallback onStatus) {
    if (auto* const game = GameServices::Gameplay())
        game->shopActions.FakeBuyOffer(offer->Id(), TellResult(std::move(onStatus)));
}

void StoreInitializer::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state == game::model::GameState::SoftReloadStarted) _isLoggedIn = false;
    if (event.state != game::model::GameState::PlayerLoggedIn) return;
    AskAgain();
    auto* const store = GameServices::GetService<IStoreClient>();
    if (!store) return;
    store->Initialize();
    store->CheckUnverifiedTransactions();
}

void StoreInitializer::OnEvent(const game::model::PaymentStatus& answer) {
    const ServerPaymentStatus status(answer);
    TellStore(status);
    framework::Logger* const log = framework::Services::Log();
    log->Info("PAYMENT RESULT: " + std::string(engine::EnumName(status.Result())));
    const std::string_view text = client::Describe(status.Result());
    if (text.empty()) return log->Error("payment status not handled: " + ValueOf(answer.status).value_or(""));
    RaiseEvent<game::model::ErrorEventData>(std::string(text));
}

void StoreInitializer::OnDestroy() {
    if (GameServices::GetService<IStoreClient>()) GameServices::RemoveService<IStoreClient>();
}

void StoreInitializer::Ask(const std::string& transactionData) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto onFinish =
        framework::Bind(this, [this, transactionData](bool) { OnAnswered(transactionData); });
    if (framework::DeviceInfo::Platform == framework::Platform::IOS)
        game->shopActions.VerifyIOSTransaction(transactionData, onFinish);
    else
        game->shopActions.VerifyAndroidTransaction(transactionData, onFinish);
}

void StoreInitializer::AskAgain() {
    _isLoggedIn = true;
    for (const Verification& verification : std::vector(_verifications)) {
        OnTransactionStart();
        Ask(verification.transactionData);
    }
}

void StoreInitializer::OnAnswered(const std::string& transactionData) {
    const auto find = [this, transactionData] {
        return std::ranges::find(_verifications, transactionData, &Verification::transactionData);
    };
    const auto answered = find();
    if (answered == _verifications.end()) return;
    answered->isAnswered = true;
    // The reply's status comes first, if it has one. A purchase without any stays open at the store.
    framework::Services::Core()->Dispatcher().TryExecuteOnMainThreadAsync(framework::Bind(this, [this, find] {
        if (const auto open = find(); open != _verifications.end())
            End(open, ServerPaymentStatus(PaymentTransactionResult::Error));
    }));
}

void StoreInitializer::TellStore(const ServerPaymentStatus& status) {
    const auto answered = std::ranges::find(_verifications, true, &Verification::isAnswered);
    if (answered != _verifications.end()) return End(answered, status);
    // The server speaks of its own accord, which answers no question.
    const bool namesTransactions =
        !status.ConfirmedTransactions().empty() || !status.ErrorTransactions().empty();
    if (!_verifications.empty() && namesTransactions)
        PaymentCallback(_verifications.front().onStatus)(status);
}

void StoreInitializer::End(std::vector<Verification>::iterator verification,
                           const ServerPaymentStatus& status) {
    const PaymentCallback onStatus = std::move(verification->onStatus);
    _verifications.erase(verification);
    onStatus(status);
}

}  // namespace client
