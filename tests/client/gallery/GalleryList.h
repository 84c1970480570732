#pragma once

#include <string>
#include <vector>

#include "engine/core/Node.h"
#include "engine/data/Descriptor.h"
#include "engine/data/Template.h"

namespace client {

/// Fills its node with copies of a template. The labels of each copy show the texts of one row, in order.
class GalleryList : public engine::Component {
public:
    static void Describe(engine::Descriptor<GalleryList>& d);

    /// Adds a copy with the texts of the next row. The first row follows the last one.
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
