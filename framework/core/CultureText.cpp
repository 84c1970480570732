#include "framework/core/CultureText.h"

#include <unicode/coll.h>
#include <unicode/unistr.h>

#include <memory>

namespace framework {

using icu::UnicodeString;

namespace {

/// Returns the sorting rules of the device's locale. Null if the system doesn't have them.
const icu::Collator* CurrentOrder() {
    static const std::unique_ptr<icu::Collator> order = [] {
        UErrorCode status = U_ZERO_ERROR;
        std::unique_ptr<icu::Collator> made(icu::Collator::createInstance(status));
        return U_SUCCESS(status) ? std::move(made) : nullptr;
    }();
    return order.get();
}

}  // namespace

bool CultureText::IsBefore(std::string_view a, std::string_view b) {
    const icu::Collator* const order = CurrentOrder();
    if (!order) return a < b;
    UErrorCode status = U_ZERO_ERROR;
    return order->compareUTF8(a, b, status) == UCOL_LESS;
}

bool CultureText::StartsWith(std::string_view text, std::string_view beginning) {
    return UnicodeString::fromUTF8(text).foldCase().startsWith(UnicodeString::fromUTF8(beginning).foldCase());
}

std::string CultureText::Initial(std::string_view text) {
    UnicodeString initial = UnicodeString::fromUTF8(text);
    if (initial.isEmpty()) return " ";
    initial.truncate(initial.moveIndex32(0, 1));
    std::string result;
    return initial.toUpper().toUTF8String(result);
}

}  // namespace framework
