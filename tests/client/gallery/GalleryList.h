#pragma once

#include <string>
#include <vector>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/data/Template.h"

namespace client {

/// Fills its node with copies of a template, whose first labels say what the rows state.
class GalleryList : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryList>& d);

    /// Adds the next row, and after the last one the first again.
    void Add();
    void RemoveLast();

protected:
    void Awake() override;

private:
    engine::TemplatePtr _original;
    std::vector<std::vector<std::string>> _rows;
    int _count = 0;
};

}  // namespace client
