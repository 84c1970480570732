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
    Ask(transactionData);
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
    if (event.state != game::model::GameState::PlayerLoggedIn) return;
    AskAgain();
    auto* const store = GameServices::GetService<IStoreClient>();
    if (!store) return;
    store->Initialize();
    store->CheckUnverifiedTransactions();
}

void StoreInitializer::OnEvent(const game::model::PaymentStatus& answer) {
    const ServerPaymentStatus status(answer);
    if (!_verifications.empty()) {
        const Verification verification = std::move(_verifications.front());
        _verifications.erase(_verifications.begin());
        verification.onStatus(status);
    }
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
    const auto onFinish = framework::Bind(this, [this, transactionData](bool success) {
        if (!success) OnRefused(transactionData);
    });
    if (framework::DeviceInfo::Platform == framework::Platform::IOS)
        game->shopActions.VerifyIOSTransaction(transactionData, onFinish);
    else
        game->shopActions.VerifyAndroidTransaction(transactionData, onFinish);
}

void StoreInitializer::AskAgain() {
    for (const Verification& verification : std::vector(_verifications)) {
        OnTransactionStart();
        Ask(verification.transactionData);
    }
}

void StoreInitializer::OnRefused(const std::string& transactionData) {
    const auto refused = std::ranges::find(_verifications, transactionData, &Verification::transactionData);
    if (refused == _verifications.end()) return;
    const Verification verification = std::move(*refused);
    _verifications.erase(refused);
    // The purchase stays open at the store, and the next start asks again.
    verification.onStatus(ServerPaymentStatus(PaymentTransactionResult::Error));
}

}  // namespace client
