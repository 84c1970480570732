#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/data/Descriptor.h"
#include "framework/core/Listens.h"
#include "framework/services/store/IStoreDelegate.h"
#include "framework/services/store/StoreSettings.h"
#include "game/model/Events.h"
#include "game/model/Shop.h"

namespace client {

class ServerPaymentStatus;

/// Opens the store for the player, and asks the game server about what they buy there. A question that gets
/// lost with the connection is asked again at the next login.
class StoreInitializer final
    : public engine::Component,
      public framework::IStoreDelegate,
      public framework::Listens<game::model::GameStateEventData, game::model::PlayerLoggedInEventData,
                                game::model::PaymentStatus> {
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
    void OnEvent(const game::model::PlayerLoggedInEventData&) override { AskAgain(); }
    void OnEvent(const game::model::PaymentStatus& answer) override;

private:
    struct Verification {
        std::string transactionData;
        PaymentCallback onStatus;
        /// The reply has come, and its events are on their way.
        bool isAnswered = false;
    };

    void Awake() override { Listen(this); }
    void OnDestroy() override;

    void Ask(const std::string& transactionData);
    void AskAgain();
    void OnAnswered(const std::string& transactionData);
    void TellStore(const ServerPaymentStatus& status);
    /// Takes it from the list before the store hears of its end.
    void End(std::vector<Verification>::iterator verification, const ServerPaymentStatus& status);

    std::shared_ptr<framework::StoreSettings> _settings;
    std::vector<Verification> _verifications;
    bool _isLoggedIn = false;
};

}  // namespace client
