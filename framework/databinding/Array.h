#pragma once

#include "framework/databinding/Values.h"

namespace framework {

/// A list that each update replaces as a whole. Nodes that were in the old list are cleared.
template <class TElement>
class Array : public Bridge {
public:
    using Element = Values::Held<TElement>;
    using Bridge::Update;

    const std::vector<Element>& Value() const { return _list; }

    bool Update(std::vector<Element> elements, bool keepDeleted = false) {
        return UpdateBy([&] {
            Replace(std::move(elements), keepDeleted);
            return true;
        });
    }
    template <class Condition>
    void RemoveIf(Condition condition) {
        std::erase_if(_list, condition);
    }
    void Clear() override {
        if constexpr (Values::IS_NODE<Element>)
            for (const Element& element : _list) element->Clear();
        _list.clear();
    }

    void DropDeleted() override {
        if constexpr (Values::IS_NODE<Element>) DropDeletedFrom(_list);
    }

    /// Anything other than a list is read as an empty list.
    bool Read(engine::JsonReader& reader, bool isNew) override {
        if (reader.Peek() != engine::Json::Kind::List) {
            reader.Skip();
            return true;
        }
        std::vector<Element> elements;
        Values::Read(reader, elements);
        return Update(std::move(elements), isNew);
    }
    engine::Json Write() const override { return Values::Write(_list); }

protected:
    bool UpdateInternal(const Bridge& other, bool keepDeleted) override {
        const auto* const array = As<Array>(other);
        if (!array) return false;
        if (array == this) return true;
        if constexpr (Values::IS_NODE<Element>) {
            Replace(array->_list, keepDeleted);
        } else {
            _list = array->_list;
        }
        return true;
    }

private:
    static void DropDeletedFrom(std::vector<Element>& elements) {
        std::erase_if(elements, [](const Element& element) { return element->IsDeleted(); });
        for (const Element& element : elements) element->DropDeleted();
    }

    void Replace(std::vector<Element> elements, bool keepDeleted) {
        Clear();
        if constexpr (Values::IS_NODE<Element>) {
            if (!keepDeleted) DropDeletedFrom(elements);
            if (UsesLastUpdatedFields())
                for (const Element& element : elements) AddToLastUpdated(element);
        }
        _list = std::move(elements);
    }

    std::vector<Element> _list;
};

}  // namespace framework
