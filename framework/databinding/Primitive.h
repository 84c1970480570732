#pragma once

#include "framework/databinding/Values.h"

namespace framework {

/// A leaf of the tree: a single number, bool, enum or Text. If a value in a reply can't be converted, a plain
/// leaf becomes empty, while a class derived from this one makes reading the whole reply fail.
template <class TType>
class Primitive : public Bridge {
public:
    using Bridge::Update;

    const TType& Value() const { return _value; }

    template <std::same_as<TType> T>
    bool Update(T value) {
        return UpdateBy([&] {
            SetValue(std::move(value));
            return true;
        });
    }
    /// Sets the value from a string or from a number of another type. Returns false if it can't be converted.
    bool Update(const engine::Json& value) {
        return UpdateBy([&] { return Convert(value); });
    }
    void Clear() override { _value = TType(); }

    bool Read(engine::JsonReader& reader, bool) override {
        TType value{};
        const bool isPlain = typeid(*this) == typeid(Primitive);
        const engine::Json::Kind kind = reader.Peek();
        if (isPlain && (kind == engine::Json::Kind::List || kind == engine::Json::Kind::Object)) {
            reader.Skip();
        } else if (!Values::TryRead(reader, value) && !isPlain) {
            reader.FailAtLast("can't convert this value to the field's type");
        }
        return Update(std::move(value));
    }
    engine::Json Write() const override { return Values::Write(_value); }

protected:
    bool UpdateInternal(const Bridge& other, bool) override {
        const auto* const leaf = this->template As<Primitive>(other);
        if (!leaf) return Convert(other.Write());
        SetValue(leaf->_value);
        return true;
    }
    virtual void BeforeChange() {}

private:
    template <class T>
    void SetValue(T&& value) {
        BeforeChange();
        _value = std::forward<T>(value);
    }

    bool Convert(const engine::Json& data) {
        using TRaw = std::conditional_t<std::same_as<TType, Text>, std::string, TType>;
        std::optional<TRaw> value = Converter::TryConvert<TRaw>(data);
        if (!value) return false;
        SetValue(std::move(*value));
        return true;
    }

    TType _value{};
};

/// A leaf that also keeps the value from before its own latest update.
template <class TType>
class PrimitiveBuffered : public Primitive<TType> {
public:
    const TType& Previous() const { return _previous ? *_previous : this->Value(); }

protected:
    void BeforeChange() override { _previous = this->Value(); }

private:
    std::optional<TType> _previous;
};

template <class TType>
using Leaf = std::shared_ptr<Primitive<TType>>;
template <class TType>
using BufferedLeaf = std::shared_ptr<PrimitiveBuffered<TType>>;

/// Returns the leaf's value, or an empty value if `leaf` is null.
template <class TLeaf>
auto ValueOf(const std::shared_ptr<TLeaf>& leaf) {
    return leaf ? leaf->Value() : std::decay_t<decltype(leaf->Value())>();
}

}  // namespace framework
