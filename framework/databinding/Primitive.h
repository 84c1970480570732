#pragma once

#include "framework/databinding/Values.h"

namespace framework {

/// A leaf: one number, bool, enum or Text. Classes derived from it make the whole reply fail when their value
/// can't be converted, where a plain leaf becomes empty.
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
    /// A text, or a number of another type. False for what can't be converted.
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
            reader.FailAtLast("this value doesn't fit");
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

/// A leaf that remembers what it held before the latest update.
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

/// The empty value for a leaf that never came.
template <class TLeaf>
auto ValueOf(const std::shared_ptr<TLeaf>& leaf) {
    return leaf ? leaf->Value() : std::decay_t<decltype(leaf->Value())>();
}

}  // namespace framework
