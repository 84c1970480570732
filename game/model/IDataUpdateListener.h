#pragma once

namespace game::model {

class Root;

/// Called with each update before it is merged.
class IDataUpdateListener {
public:
    virtual ~IDataUpdateListener() = default;

    /// `current` is the live state tree, still without the update.
    virtual void OnDataUpdate(Root& update, Root& current) = 0;
};

}  // namespace game::model
