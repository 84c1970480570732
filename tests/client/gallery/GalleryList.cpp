/*
 * Instantiates a template under its own node and fills the labels of each copy from a table of
 * texts, starting with `_count` copies when it awakes.
 */
#include "tests/client/gallery/GalleryList.h"

#include "engine/canvas/Label.h"
#include "engine/data/Instantiate.h"

namespace client {

void GalleryList::Describe(engine::Descriptor<GalleryList>& d) {
    d.Field("template", &GalleryList::_original).Required();
    d.Field("rows", &GalleryList::_rows);
    d.Field("count", &GalleryList::_count);
    d.Methods<&GalleryList::Add, &GalleryList::RemoveLast>();
}

void GalleryList::Add() {
    // Counted before the copy is added, so the first copy gets row 0. With 3 rows and 4 children,
    // the next copy gets row 4 % 3 = 1.
    const auto index = static_cast<std::size_t>(Owner().ChildCount());
    engine::Node& copy = engine::Instantiate(*_original, &Owner());
    if (_rows.empty()) return;
    const std::vector<std::string>& texts = _rows[index % _rows.size()];
    const auto labels = copy.GetAllInChildren<engine::Label>(true);
    for (std::size_t i = 0; i < std::min(texts.size(), labels.size()); ++i) labels[i]->SetText(texts[i]);
}

void GalleryList::RemoveLast() {
    if (Owner().ChildCount() > 0) engine::Destroy(Owner().Child(Owner().ChildCount() - 1));
}

void GalleryList::Awake() {
    for (int i = 0; i < _count; ++i) Add();
}

}  // namespace client
