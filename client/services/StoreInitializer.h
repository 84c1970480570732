#pragma once

#include <memory>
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

/// Opens the store for the player, and asks the game server about what they buy there. A question that gets
/// lost with the connection is asked again at the next login. The server may have to ask others first, so its
/// word may come long after its reply.
class StoreInitializer final
    : public engine::Component,
      public framework::IStoreDelegate,
      public framework::Listens<game::model::GameStateEventData, game::model::PlayerLoggedInEventData,
                                ServerPaymentStatus> {
public:
    static void Describe(engine::Descriptor<StoreInitializer>& d);

    /// Registers the `IStoreClient`, once. Nothing is bought before the player is logged in.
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
        /// The reply has come, and the server's word at the latest will soon.
        bool isAnswered = false;
        int lostAnswers = 0;
        /// Came before the reply: its answer, unless the server spoke of something else.
        std::optional<ServerPaymentStatus> early;
    };
    using Verifications = std::vector<Verification>;

    void Awake() override;
    void OnDestroy() override;
    void OnDataUpdated();

    void OnLoggedIn();
    void Ask(const std::string& transactionData);
    void AskAgain();
    void OnAnswered(const std::string& transactionData, bool success);
    void TellStore(const ServerPaymentStatus& status);
    Verifications::iterator Find(const std::string& transactionData);
    /// Takes it from the list before the store hears of its end.
    void End(Verifications::iterator verification, const ServerPaymentStatus& status);

    std::shared_ptr<framework::StoreSettings> _settings;
    Verifications _verifications;
    /// Also when nobody waits any more.
    PaymentCallback _tellStore;
    bool _isLoggedIn = false;
};

}  // namespace client
