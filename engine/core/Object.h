#pragma once
#include <cstdint>
#include <string>

namespace engine {

class Type;

/// Base of everything that a Ref can hold: scene objects, components, assets.
/// A copy is a new object with an identity of its own. Main thread only.
class Object {
public:
    Object();
    Object(const Object&) : Object() {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    /// Unique in the process, never used again.
    uint32_t Id() const { return id; }
    /// The registry's entry of the object's own class.
    const Type& GetType() const;
    /// Class and place, for log lines.
    virtual std::string Describe() const;

private:
    template <class>
    friend class Ref;

    uint32_t id;
    uint32_t slot;
};

}  // namespace engine
