/*
 * Builds one text from a product's fields, each after its label, so a field that the store left
 * empty still shows up.
 */
#include "framework/services/store/StoreProduct.h"

#include "framework/core/Format.h"

namespace framework {

std::string StoreProduct::ToString() const {
    return SafeFormat(
        "id: {0}\nname: {1}\ndescription: {2}\nprice: {3}\ncurrency symbol: {4}\ncurrency code: {5}\n"
        "formatted price: {6}\ncountry code: {7}\n",
        id, name, description, simplifiedPrice, currencySymbol, currencyCode, formattedPrice, countryCode);
}

}  // namespace framework
