#pragma once
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Ref.h"

namespace engine {

class EnumType;
class Type;

enum class Kind {
    Bool,
    Char,
    Int8,
    UInt8,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Float,
    Double,
    Decimal,
    Text,
    Enum,
    DateTime,
    TimeSpan,
    Record,
    Pointer,
    Optional,
    List,
    Array,
    Map,
    Curve,
    Gradient,
    Event,
    Other
};

/// An object together with its class; `object` points to the whole of it.
struct Instance {
    void* object = nullptr;
    const Type* type = nullptr;
    explicit operator bool() const { return object != nullptr; }
};

struct WiredCalls;

/// What can be done with a value whose C++ type is only known at run time.
/// Values are passed as pointers to them. An operation that a kind doesn't have does nothing and gives nothing.
class ValueType {
public:
    const Kind kind;
    const std::type_info& cpp;

    ValueType(Kind kind, const std::type_info& cpp) : kind(kind), cpp(cpp) {}
    virtual ~ValueType() = default;

    virtual void* New() const = 0;
    virtual void Delete(void* value) const = 0;
    virtual void Copy(void* to, const void* from) const = 0;
    virtual bool Equal(const void* a, const void* b) const = 0;

    /// Lists, arrays, maps (in order of insertion) and optionals (none or one).
    virtual const ValueType* Element() const { return nullptr; }
    virtual const ValueType* Key() const { return nullptr; }
    virtual size_t Count(const void*) const { return 0; }
    virtual void* At(void*, size_t) const { return nullptr; }
    virtual const void* KeyAt(const void*, size_t) const { return nullptr; }
    virtual void Resize(void*, size_t) const {}
    /// The value under a key, added when it is new.
    virtual void* Insert(void*, const void*) const { return nullptr; }
    /// Arrays: one length for each dimension. Making one drops the old contents.
    virtual std::vector<size_t> Lengths(const void*) const { return {}; }
    virtual void MakeArray(void*, const std::vector<size_t>&) const {}

    /// The class of a record, or the class that a pointer declares.
    virtual const Type* Class() const { return nullptr; }
    /// What a pointer or record holds, with its real class.
    virtual Instance Target(void*) const { return {}; }
    /// A new object of the given class behind a pointer; false when the pointer can't hold it.
    virtual bool Create(void*, const Type&) const { return false; }
    /// References to engine objects.
    virtual bool IsRef() const { return false; }
    virtual Object* GetObject(const void*) const { return nullptr; }
    /// Null clears; false when the object has another class.
    virtual bool SetObject(void*, Object*) const { return false; }

    virtual const EnumType* Enumeration() const { return nullptr; }
    virtual WiredCalls* Wired(void*) const { return nullptr; }
    /// Events: the handlers that code added go, the file's calls stay.
    virtual void DropHandlers(void*) const {}

    bool IsWhole() const { return (kind >= Kind::Int8 && kind <= Kind::UInt64) || kind == Kind::Enum; }
    bool IsNumber() const { return IsWhole() || kind == Kind::Float || kind == Kind::Double; }
    /// Numbers, enumerations, characters and bools by value. `SetWhole` is false when it doesn't fit.
    int64_t Whole(const void* value) const;
    bool SetWhole(void* value, int64_t number) const;
    double Number(const void* value) const;
    void SetNumber(void* value, double number) const;

protected:
    virtual size_t EnumSize() const { return 4; }
};

template <class T>
const ValueType& ValueTypeOf();

/// Any value with its type: arguments of calls by name.
class Value {
public:
    Value() = default;
    template <class T>
    static Value Of(T value) {
        Value made(ValueTypeOf<T>());
        *static_cast<T*>(made.data.get()) = std::move(value);
        return made;
    }
    explicit Value(const ValueType& type)
        : type(&type), data(type.New(), [&type](void* value) { type.Delete(value); }) {}

    explicit operator bool() const { return type != nullptr; }
    const ValueType& Type() const { return *type; }
    void* Data() const { return data.get(); }

    /// The value as another type: numbers widen and narrow when they fit, references when the class does.
    Value As(const ValueType& wanted) const;

private:
    const ValueType* type = nullptr;
    std::shared_ptr<void> data;
};

/// One call written into a scene file.
struct WiredCall {
    Ref<Object> target;
    std::string operation;
    std::vector<Value> with;
    bool hasWith = false;  ///< fixed arguments; else those of the event are passed on

    void Run(const std::vector<Value>& raised) const;
};

/// The calls of an event that come from the file, in file order.
struct WiredCalls {
    std::vector<WiredCall> wired;

    bool HasWired() const { return !wired.empty(); }
    void RunWired(const std::vector<Value>& raised) const;
};

}  // namespace engine
