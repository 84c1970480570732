#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace framework {

/// What the store may sell.
class IOffer {
public:
    virtual ~IOffer() = default;

    virtual bool IsFree() const = 0;
    virtual std::int32_t Id() const = 0;
    virtual std::uint32_t SubId() const = 0;
    /// As the server names it, with or without the app's own name in front.
    virtual std::string StoreProductId() const = 0;
    virtual std::string Name() const = 0;
    virtual std::int32_t Price() const = 0;
    virtual std::optional<std::string> Type() const = 0;
    virtual std::uint64_t GraphicAssetId() const = 0;
};

}  // namespace framework
