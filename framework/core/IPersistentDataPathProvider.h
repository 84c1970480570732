#pragma once

#include <string>

namespace framework {

/// Knows the folder that keeps the app's files between runs; any thread may ask.
class IPersistentDataPathProvider {
public:
    virtual ~IPersistentDataPathProvider() = default;

    virtual std::string GetPersistentDataPath() const = 0;
};

}  // namespace framework
