#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace framework {

/// An offer that players can buy, or get for free.
class IOffer {
public:
    virtual ~IOffer() = default;

    virtual bool IsFree() const = 0;
    virtual std::int32_t Id() const = 0;
    virtual std::uint32_t SubId() const = 0;
    /// The server's id for the product, with or without the app's bundle id in front.
    virtual std::string StoreProductId() const = 0;
    virtual std::string Name() const = 0;
    virtual std::int32_t Price() const = 0;
    virtual std::optional<std::string> Type() const = 0;
    virtual std::uint64_t GraphicAssetId() const = 0;
};

}  // namespace framework
