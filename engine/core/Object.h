#pragma once

#include <atomic>
#include <cstdint>
#include <string>
#include <typeinfo>

namespace engine {

/// The base class of everything in the scene that can be destroyed while other code still refers to it.
/// Objects are created and destroyed on the main thread.
class Object {
public:
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// Never 0, and never reused for another object.
    int InstanceId() const { return _instanceId; }
    /// True once `Destroy` has run the object's hooks. In a scene, the memory stays valid until the end of
    /// the frame.
    bool IsDestroyed() const { return !_life->IsAt(_generation); }
    /// The object's path in the scene, from the root, such as Canvas.Panel.Button.
    virtual std::string Path() const = 0;

protected:
    Object();

    /// Empties every Ref to this object.
    void EndLife();

private:
    template <class T>
    friend class Ref;

    /// Records whether an object still exists. A Life is never freed, so that a Ref can always check it; it
    /// is reused for a later object, with a higher generation.
    class Life {
    public:
        bool IsAt(std::uint32_t generation) const {
            return _generation.load(std::memory_order_acquire) == generation;
        }

    private:
        friend class Object;
        std::atomic<std::uint32_t> _generation{1};
        Life* _nextFree = nullptr;
    };

    static Life* TakeLife();

    static Life* _freeLives;

    Life* _life;
    std::uint32_t _generation;
    int _instanceId;
};

/// Returns the name of a type with its namespaces, such as "engine::Node".
std::string TypeName(const std::type_info& type);
/// Converts the mangled name of a function or type to a readable one.
std::string Demangle(const char* symbol);

}  // namespace engine
