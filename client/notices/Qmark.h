#pragma once

#include <string>

#include "engine/data/Descriptor.h"

namespace client {

/// A button with a question mark that opens an explanation.
class Qmark final : public engine::Component {
public:
    static void Describe(engine::Descriptor<Qmark>& d);

    void SetupTag(std::string qmarkTag) { _tag = std::move(qmarkTag); }
    void OnClick();

private:
    /// The translation tag of the explanation.
    std::string _tag;
};

}  // namespace client
