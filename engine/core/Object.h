#pragma once

#include <atomic>
#include <cstdint>
#include <string>
#include <typeinfo>

namespace engine {

/// Anything that lives in the scene and can be destroyed while others still refer to it.
/// Created and destroyed on the main thread.
class Object {
public:
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// Never 0 and never used again for another object.
    int InstanceId() const { return _instanceId; }
    /// True from the moment of Destroy, while the memory stays valid until the end of the frame.
    bool IsDestroyed() const { return !_life->IsAt(_generation); }
    /// Where it stands in the scene, from the root, such as Canvas.Panel.Button.
    virtual std::string Path() const = 0;

protected:
    Object();

    /// Makes every Ref to this object read as missing.
    void EndLife();

private:
    template <class T>
    friend class Ref;

    /// Outlives its object, so that a Ref can always look here. Used again for a later object with a later
    /// generation.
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

/// The name of a type as it is written in the code.
std::string TypeName(const std::type_info& type);
/// The same for a function or type that goes by its name in the program file.
std::string Demangle(const char* symbol);

}  // namespace engine
