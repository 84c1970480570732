/*
 * Gives each object a pooled life record and a generation number, by which a Ref can tell whether
 * the object still exists. Ending the life raises the number, and the destructor then returns the
 * record for reuse. The free list has no lock, which ties this to one thread.
 */
#include "engine/core/Object.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <typeinfo>
#include <vector>

namespace engine {

Object::Life* Object::_freeLives = nullptr;

Object::Object() : _life(TakeLife()), _generation(_life->_generation.load()) {
    static int lastInstanceId = 0;
    _instanceId = ++lastInstanceId;
}

Object::~Object() {
    EndLife();
    _life->_nextFree = _freeLives;
    _freeLives = _life;
}

void Object::EndLife() {
    // The check makes a second call harmless: an object made at generation 5 moves its record to 6
    // once, and Refs holding 5 stay empty.
    if (!IsDestroyed()) _life->_generation.store(_generation + 1, std::memory_order_release);
}

Object::Life* Object::TakeLife() {
    constexpr int BLOCK = 1024;
    if (!_freeLives) {
        // Blocks are never freed, because a Ref may check its object at any time.
        static std::vector<std::unique_ptr<Life[]>>& blocks = *new std::vector<std::unique_ptr<Life[]>>;
        Life* block = blocks.emplace_back(std::make_unique<Life[]>(BLOCK)).get();
        for (int i = 0; i < BLOCK; ++i) {
            block[i]._nextFree = _freeLives;
            _freeLives = &block[i];
        }
    }
    Life* life = _freeLives;
    _freeLives = life->_nextFree;
    return life;
}

std::string TypeName(const std::type_info& type) {
    return Demangle(type.name());
}

std::string Demangle(const char* symbol) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, &status),
                                                      std::free);
    return name ? name.get() : symbol;
}

}  // namespace engine
