#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "client/services/ServerPaymentStatus.h"
#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/services/store/IStoreDelegate.h"
#include "framework/services/store/StoreSettings.h"
#include "game/model/Events.h"

namespace client {

/// Opens the store for the player, and asks the game server to verify what they buy there. If such a request
/// gets lost with the connection, it is repeated after the next login. The server may have to ask other
/// services first, so the payment status can arrive long after the response.
///
/// The player gets a message about every purchase that can't be verified. The store delivers it again when
/// the app is next started.
class StoreInitializer final
    : public engine::Component,
      public framework::IStoreDelegate,
      public framework::Listens<game::model::GameStateEventData, game::model::PlayerLoggedInEventData,
                                ServerPaymentStatus> {
public:
    static void Describe(engine::Descriptor<StoreInitializer>& d);

    /// Registers the `IStoreClient`, unless it exists already. The store is initialized after the login, so
    /// nothing can be bought before.
    void Setup();

    const framework::StoreSettings& Settings() const override { return *_settings; }
    void OnTransactionStart() override;
    void OnTransactionEnd() override;
    void AddPendingTransaction(std::shared_ptr<const framework::IOffer> offer,
                               std::function<void(bool success)> onFinish) override;
    void BuyVerification(std::string transactionData, PaymentCallback verificationStatus) override;
    void OnCannotVerifyTransaction() override;
    void ClaimFreeOffer(std::shared_ptr<const framework::IOffer> offer, PaymentCallback onFinish) override;
    void SendFakeBuyRequest(std::shared_ptr<const framework::IOffer> offer,
                            PaymentCallback onStatus) override;

    void OnEvent(const game::model::GameStateEventData& event) override;
    void OnEvent(const game::model::PlayerLoggedInEventData&) override { OnLoggedIn(); }
    void OnEvent(const ServerPaymentStatus& status) override;

private:
    struct Verification {
        std::string transactionData;
        PaymentCallback onStatus;
        /// Whether the server has responded to the latest request. The payment status may still be missing.
        bool isAnswered = false;
        int loginsWithoutAnswer = 0;
        /// A payment status that arrived before the response. It is used if the request succeeds and no other
        /// status follows.
        std::optional<ServerPaymentStatus> earlyStatus;
    };
    using Verifications = std::vector<Verification>;

    void Awake() override;
    void OnDestroy() override;
    void OnDataUpdated();

    void OnLoggedIn();
    void RequestVerification(const std::string& transactionData);
    void RepeatVerifications();
    void OnAnswered(const std::string& transactionData, bool success);
    void HandlePaymentStatus(const ServerPaymentStatus& status);
    Verifications::iterator Find(const std::string& transactionData);
    /// Removes the verification from the list before passing its status to the store. Without a status, the
    /// verification has failed.
    void End(Verifications::iterator verification, std::optional<ServerPaymentStatus> status = {});
    /// Tells the player that purchases aren't confirmed yet. Waits until no other verification is pending.
    void ReportUnconfirmed();

    std::shared_ptr<framework::StoreSettings> _settings;
    Verifications _verifications;
    /// The store's latest callback, for a payment status that arrives when no verification is pending.
    PaymentCallback _latestStoreCallback;
    /// The receipts of purchases that the server has neither confirmed nor commented on. The player gets only
    /// one message about each, although a later login may verify it again.
    std::set<std::string> _unconfirmed;
    /// Whether the player hasn't had a message yet about a purchase in `_unconfirmed`.
    bool _hasUnreported = false;
    bool _isLoggedIn = false;
};

}  // namespace client
