#include "framework/core/DesktopAndroidBridge.h"

#include <unicode/locid.h>
#include <unicode/timezone.h>

#include <stdexcept>

namespace framework {
namespace {

[[noreturn]] void ThrowUnsupported(std::string_view name) {
    throw std::invalid_argument("not supported on this computer: " + std::string(name));
}

class SystemLocale final : public IAndroidObject {
public:
    std::string CallText(std::string_view method) override {
        if (method == "getLanguage") return icu::Locale::getDefault().getLanguage();
        if (method == "getCountry") return icu::Locale::getDefault().getCountry();
        ThrowUnsupported(method);
    }
    int CallInt(std::string_view method) override { ThrowUnsupported(method); }
};

class SystemTimeZone final : public IAndroidObject {
public:
    std::string CallText(std::string_view method) override { ThrowUnsupported(method); }
    int CallInt(std::string_view method) override {
        if (method != "getRawOffset") ThrowUnsupported(method);
        return std::unique_ptr<icu::TimeZone>(icu::TimeZone::createDefault())->getRawOffset();
    }
};

}  // namespace

std::unique_ptr<IAndroidObject> DesktopAndroidBridge::CallStatic(std::string_view className,
                                                                 std::string_view method) {
    if (method != "getDefault") ThrowUnsupported(method);
    if (className == "java.util.Locale") return std::make_unique<SystemLocale>();
    if (className == "java.util.TimeZone") return std::make_unique<SystemTimeZone>();
    ThrowUnsupported(className);
}

}  // namespace framework
