/*
 * Tests how product ids get their bundle prefix and how purchases are kept in a journal that lasts
 * from one run to the next. A purchase is first announced for an offer, then completed with the
 * store's transaction, and leaves the journal when it is cancelled or the server accepts it. The
 * checks read the saved file, not the journal's memory.
 */
#include "framework/services/store/ProductIds.h"
#include "framework/services/store/TransactionDataCollector.h"
#include "tests/framework/core/ServicesFixture.h"

namespace framework {
namespace {

TEST(ProductIds, FullIdsStartWithTheBundleId) {
    // The suffix follows the bundle id without a dot, so "com.owl.game" and "dev" give
    // "com.owl.gamedev". Dots around the bundle id are dropped. An id that already has the full
    // prefix stays as it is, and one with only the bare bundle id gets the suffix inserted.
    const struct {
        const char* bundle;
        const char* suffix;
        const char* id;
        const char* full;
    } cases[] = {{"com.owl.game", "", "gems", "com.owl.game.gems"},
                 {"com.owl.game", "", "com.owl.game.gems", "com.owl.game.gems"},
                 {".com.owl.game.", "", "gems", "com.owl.game.gems"},
                 {"com.owl.game", "dev", "gems", "com.owl.gamedev.gems"},
                 {"com.owl.game", "dev", "com.owl.game.gems", "com.owl.gamedev.gems"},
                 {"com.owl.game", "dev", "com.owl.gamedev.gems", "com.owl.gamedev.gems"}};
    for (const auto& [bundle, suffix, id, full] : cases)
        EXPECT_EQ(ProductIds(bundle, suffix).GetFullProductId(id), full);
}

struct Gems : IOffer {
    bool IsFree() const override { return false; }
    std::int32_t Id() const override { return 7; }
    std::uint32_t SubId() const override { return 2; }
    std::string StoreProductId() const override { return "gems"; }
    std::string Name() const override { return ""; }
    std::int32_t Price() const override { return 499; }
    std::optional<std::string> Type() const override { return "Gem"; }
    std::uint64_t GraphicAssetId() const override { return 95; }
};

class JournalTest : public ServicesFixture {
protected:
    /// Returns the journal as the next run would load it.
    Json Saved() {
        // The file is read directly below, so pending changes have to be written first.
        journal.Flush();
        const Json file = Json::Parse(locator->FileStorage().LoadFile("vorlith/transactions.dat"));
        // The journal is JSON stored as text inside another JSON object, hence the second parse. A
        // missing entry gives an empty value.
        const Json* const text = file.Find("VorlithPaymentssaved_transaction_data");
        return text ? Json::Parse(*text->AsText()) : Json();
    }
    void Buy(const std::string& transaction) {
        const platform::Product product{.price = 4.99, .currency = "EUR"};
        // The offer has to be announced before the purchase is completed. The two calls share the
        // store product id.
        journal.SetTransaction(Gems(), "com.owl.gems");
        journal.UpdateTransactionDataAfterPurchase({"com.owl.gems", transaction, "receipt"}, &product);
    }

    TransactionDataCollector journal{Create(), locator->Logger()};
};

TEST_F(JournalTest, PaidPurchaseStaysUntilServerAcceptsIt) {
    journal.SetTransaction(Gems(), "com.owl.gems");
    // The cancelled purchase must leave no record, so only the two bought ones are counted below.
    journal.CancelTransaction("com.owl.gems");
    Buy("T1");
    Buy("T2");
    Json records = Saved();
    ASSERT_EQ(records.Items().size(), 2u);
    Json record = records.Items()[0];
    EXPECT_EQ(record.Find("BoughtId")->AsText()->size(), 32u);
    // The comparison below needs fixed text, so this id is checked by its length and then removed.
    record.Remove("BoughtId");
    // Comparing the whole text also fixes the order of the fields. OfferPrice comes from the
    // offer's 499, LocalPrice from the store product's 4.99.
    EXPECT_EQ(record.Write(),
              R"({"EventName":"payment","OfferId":"7","OfferName":"","OfferPrice":"499","OfferType":"Gem",)"
              R"("OfferGraphicAssetId":0,"LocalPrice":"4.99","LocalCurrency":"EUR","TransactionId":"T1",)"
              R"("Status":"auth","StoreMessage":null,"SubId":2,"StoreProductId":"com.owl.gems","State":10})");

    // Refused purchases stay in the journal, and the server may still accept them.
    journal.UpdateTransactionDataAfterVerification("T1", false);
    journal.UpdateTransactionDataAfterVerification("T2", true);
    records = Saved();
    ASSERT_EQ(records.Items().size(), 1u);
    // The refusal has changed State from 10 to 170 and Status from "auth" to "rejected".
    EXPECT_EQ(*records.Items()[0].Find("State"), 170);
    EXPECT_EQ(*records.Items()[0].Find("Status"), "rejected");
    journal.UpdateTransactionDataAfterVerification("T1", true);
    EXPECT_TRUE(Saved().Items().empty());
}

}  // namespace
}  // namespace framework
