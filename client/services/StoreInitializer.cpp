#include "client/services/StoreInitializer.h"

#include "client/core/GameServices.h"
#include "framework/core/Logger.h"
#include "framework/core/ServiceLocator.h"
#include "framework/services/analytics/Analytics.h"
#include "framework/services/store/Store.h"
#include "game/actions/Gameplay.h"
#include "game/model/Root.h"
#include "game/model/Shop.h"

namespace client {
namespace {

using framework::IOffer;
using framework::IStoreClient;
using framework::PaymentTransactionResult;
using game::model::PaymentEventData;
using game::model::RaiseEvent;

/// How long to wait for the payment status after the server's response. The server may have to ask the
/// platform's store first.
constexpr float SECONDS_FOR_VERIFICATION = 30;
/// How long to wait after the response for another payment status if one has already arrived before the
/// response. The earlier one may have been about another purchase.
constexpr float SECONDS_AFTER_EARLY_STATUS = 1;
/// A verification fails at this many logins without a result. Otherwise, a request that breaks the connection
/// each time would make the game log in again forever. The purchase is verified again when the app is next
/// started.
constexpr int MOST_LOGINS_WITHOUT_ANSWER = 3;

/// Returns a callback that passes the result of a request on as a payment status. For requests whose response
/// only contains success or failure.
game::ResultCallback PassAsPaymentStatus(IStoreClient::PaymentCallback onStatus) {
    return [onStatus = std::move(onStatus)](bool success) {
        if (onStatus)
            onStatus(ServerPaymentStatus(success ? PaymentTransactionResult::Ok
                                                 : PaymentTransactionResult::Error));
    };
}

/// The text for the player. Empty for an unknown result.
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
    // The player has to wait until all purchases have been verified.
    if (!_verifications.empty()) return;
    RaiseEvent<PaymentEventData>(PaymentEventData::StateType::Finished);
}

void StoreInitializer::AddPendingTransaction(std::shared_ptr<const IOffer> offer,
                                             std::function<void(bool success)> onFinish) {
    // The player may be buying the same product again. If that purchase isn't confirmed either, the player
    // should get another message.
    _unconfirmed.clear();
    if (auto* const game = GameServices::Gameplay())
        game->shopActions.AddPendingTransaction(offer->StoreProductId(), offer->SubId(), std::move(onFinish));
}

void StoreInitializer::BuyVerification(std::string transactionData, PaymentCallback verificationStatus) {
    // Before the login, `OnTransactionStart` would cover the screens on which the player logs in.
    if (_isLoggedIn) OnTransactionStart();
    _latestStoreCallback = verificationStatus;
    // The store may deliver a purchase again while the server is still verifying it.
    if (Find(transactionData) != _verifications.end()) return;
    _verifications.push_back({transactionData, std::move(verificationStatus)});
    // Before the login nothing is requested here, because the login requests everything in the list.
    if (_isLoggedIn) RequestVerification(transactionData);
}

void StoreInitializer::OnCannotVerifyTransaction() {
    RaiseEvent<game::model::ErrorEventData>("Cannot verify transaction");
}

void StoreInitializer::ClaimFreeOffer(std::shared_ptr<const IOffer> offer, PaymentCallback onFinish) {
    if (auto* const game = GameServices::Gameplay())
        game->shopActions.BuyFreeOffer(offer->Id(), PassAsPaymentStatus(std::move(onFinish)));
}

void StoreInitializer::SendFakeBuyRequest(std::shared_ptr<const IOffer> offer, PaymentCallback onStatus) {
    if (auto* const game = GameServices::Gameplay())
        game->shopActions.FakeBuyOffer(offer->Id(), PassAsPaymentStatus(std::move(onStatus)));
}

void StoreInitializer::OnEvent(const game::model::GameStateEventData& event) {
    if (event.state == game::model::GameState::SoftReloadStarted) _isLoggedIn = false;
    if (event.state == game::model::GameState::PlayerLoggedIn) OnLoggedIn();
}

void StoreInitializer::OnEvent(const ServerPaymentStatus& status) {
    HandlePaymentStatus(status);
    framework::Logger* const log = framework::Services::Log();
    log->Info("PAYMENT RESULT: " + std::string(engine::EnumName(status.Result())));
    const std::string_view text = client::Describe(status.Result());
    if (text.empty())
        return log->Error("payment status not handled: " + std::string(engine::EnumName(status.Result())));
    RaiseEvent<game::model::ErrorEventData>(std::string(text));
}

void StoreInitializer::Awake() {
    Listen(this);
    if (const auto* const data = GameServices::Data())
        data->afterUpdateEvent.Subscribe<&StoreInitializer::OnDataUpdated>(this);
}

void StoreInitializer::OnDestroy() {
    if (GameServices::GetService<IStoreClient>()) GameServices::RemoveService<IStoreClient>();
}

void StoreInitializer::OnDataUpdated() {
    const auto& data = *GameServices::Data();
    if (data.IsInLatestUpdate(data.paymentStatus)) RaiseEvent<ServerPaymentStatus>(*data.paymentStatus);
}

void StoreInitializer::OnLoggedIn() {
    RepeatVerifications();
    auto* const store = GameServices::GetService<IStoreClient>();
    if (!store) return;
    store->Initialize();
    store->CheckUnverifiedTransactions();
}

void StoreInitializer::RequestVerification(const std::string& transactionData) {
    auto* const game = GameServices::Gameplay();
    if (!game) return;
    const auto onFinish = framework::Bind(
        this, [this, transactionData](bool success) { OnAnswered(transactionData, success); });
    if (framework::DeviceInfo::Platform == framework::Platform::IOS)
        game->shopActions.VerifyIOSTransaction(transactionData, onFinish);
    else
        game->shopActions.VerifyAndroidTransaction(transactionData, onFinish);
}

void StoreInitializer::RepeatVerifications() {
    _isLoggedIn = true;
    for (Verification& verification : _verifications) {
        verification.isAnswered = false;
        ++verification.loginsWithoutAnswer;
    }
    for (const Verification& verification : std::vector(_verifications)) {
        if (verification.loginsWithoutAnswer >= MOST_LOGINS_WITHOUT_ANSWER) {
            End(Find(verification.transactionData));
            continue;
        }
        OnTransactionStart();
        RequestVerification(verification.transactionData);
    }
}

void StoreInitializer::OnAnswered(const std::string& transactionData, bool success) {
    const auto answered = Find(transactionData);
    if (answered == _verifications.end()) return;
    answered->isAnswered = true;
    if (!success) answered->earlyStatus.reset();
    const auto finish = framework::Bind(this, [this, transactionData, success] {
        const auto open = Find(transactionData);
        if (open == _verifications.end() || !open->isAnswered) return;
        // When the server refuses a request, the player sees its reason and needs no other message.
        End(open, success ? open->earlyStatus : ServerPaymentStatus(PaymentTransactionResult::Error));
    });
    const float patience = answered->earlyStatus ? SECONDS_AFTER_EARLY_STATUS : SECONDS_FOR_VERIFICATION;
    auto* const runner = GameServices::CoroutineRunner();
    if (success && runner) return void(runner->ScheduleWithSeconds(finish, patience));
    // The response may contain a payment status, which has to be handled first.
    framework::Services::Core()->Dispatcher().TryExecuteOnMainThreadAsync(finish);
}

void StoreInitializer::HandlePaymentStatus(const ServerPaymentStatus& status) {
    // The status belongs to the first verification that lacks its response or has no status yet. If there is
    // none, it is a further status for the first one.
    const auto hasAll = [](const Verification& one) { return one.isAnswered && one.earlyStatus; };
    auto pending = std::ranges::find_if_not(_verifications, hasAll);
    if (pending == _verifications.end()) pending = _verifications.begin();
    const bool hasPending = pending != _verifications.end();
    if (hasPending && pending->isAnswered) return End(pending, status);
    if (hasPending) pending->earlyStatus = status;
    // Confirmed purchases are reported at once. A refusal may be about another purchase, so it can wait for
    // the response.
    const bool isUrgent =
        !status.ConfirmedTransactions().empty() || (!hasPending && !status.ErrorTransactions().empty());
    // Copied, because the store may begin the next purchase during the call.
    const PaymentCallback callback = hasPending ? pending->onStatus : _latestStoreCallback;
    if (isUrgent && callback) callback(status);
}

auto StoreInitializer::Find(const std::string& transactionData) -> Verifications::iterator {
    return std::ranges::find(_verifications, transactionData, &Verification::transactionData);
}

void StoreInitializer::End(Verifications::iterator verification, std::optional<ServerPaymentStatus> status) {
    const Verification ended = std::move(*verification);
    _verifications.erase(verification);
    const bool hasText = status && !client::Describe(status->Result()).empty();
    if (!hasText && _unconfirmed.insert(ended.transactionData).second) _hasUnreported = true;
    // Without a payment status, report an error, so that the purchase stays unconfirmed in the store.
    ended.onStatus(status.value_or(ServerPaymentStatus(PaymentTransactionResult::Error)));
    // Report unconfirmed purchases later: a message about this status may be shown right after this call,
    // and would replace the message about them.
    framework::Services::Core()->Dispatcher().TryExecuteOnMainThreadAsync(
        framework::Bind<&StoreInitializer::ReportUnconfirmed>(this));
}

void StoreInitializer::ReportUnconfirmed() {
    auto* const texts = GameServices::Localization();
    if (!texts || !_verifications.empty() || !std::exchange(_hasUnreported, false)) return;
    // The status of another purchase may have confirmed the unreported one, too.
    const auto* const store = GameServices::GetService<IStoreClient>();
    if (!store || !store->HasUnconfirmedPurchases()) return;
    RaiseEvent<game::model::ErrorEventData>(texts->Translate("I_PURCHASE_UNCONFIRMED"));
}

}  // namespace client
