#pragma once

#include <string>

namespace framework {

/// Provides the path of the folder in which the app keeps its files between runs. Can be used on any thread.
class IPersistentDataPathProvider {
public:
    virtual ~IPersistentDataPathProvider() = default;

    virtual std::string GetPersistentDataPath() const = 0;
};

}  // namespace framework
