#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace framework {

/// An object of one of the phone's system classes; it is released when this ends. Unknown methods throw.
class IAndroidObject {
public:
    virtual ~IAndroidObject() = default;

    virtual std::string CallText(std::string_view method) = 0;
    virtual int CallInt(std::string_view method) = 0;
};

/// Reaches the phone's system classes by their names.
class IAndroidBridge {
public:
    virtual ~IAndroidBridge() = default;

    /// Throws for what the system doesn't have.
    virtual std::unique_ptr<IAndroidObject> CallStatic(std::string_view className,
                                                       std::string_view method) = 0;
};

}  // namespace framework
