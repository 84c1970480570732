#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace framework {

/// Wraps an object of one of the phone's system classes, and releases that object when destroyed. Calls of
/// unknown methods throw.
class IAndroidObject {
public:
    virtual ~IAndroidObject() = default;

    virtual std::string CallText(std::string_view method) = 0;
    virtual int CallInt(std::string_view method) = 0;
};

/// Gives access to the phone's system classes by their names.
class IAndroidBridge {
public:
    virtual ~IAndroidBridge() = default;

    /// Calls a static method that returns an object. Throws if the system doesn't have the class or method.
    virtual std::unique_ptr<IAndroidObject> CallStatic(std::string_view className,
                                                       std::string_view method) = 0;
};

}  // namespace framework
