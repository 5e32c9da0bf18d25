/*
 * Gives each C++ type one ValueType object that handles its values at run time. ValueTypeOf<T>()
 * asks MakeValueType<T>, whose specialisations pick a handler class for containers, pointers and
 * events, while KindOf<T> sorts the rest into records and plain values. The handlers inherit New,
 * Delete, Copy and Equal from ValueBase and add the access that suits their kind, casting the void
 * pointer back to the real type. Element, key and class types are looked up when asked for, not
 * when a handler is built, so a type may contain itself through a list or a pointer.
 */
#pragma once
#include <map>
#include <optional>

#include "engine/core/Containers.h"
#include "engine/core/DateTime.h"
#include "engine/core/Types.h"

/// How each C++ type answers as a ValueType. Included by sources that describe classes.
namespace engine {

// A declaration is enough, because the handler for events touches the members only once a source
// asks for such a type.
template <class... Args>
class Event;

/// Specialised by ENGINE_KIND beside a type that is more than a record.
template <class T>
struct KindOf {
    // Enums are tested first, then classes. What is left, such as a raw pointer or an integer type
    // without an ENGINE_KIND line, becomes Other.
    static constexpr Kind value = std::is_enum_v<T> ? Kind::Enum : std::is_class_v<T> ? Kind::Record : Kind::Other;
};
// Belongs at global scope and ahead of the first use of KindOf for that type: C++ rejects a
// specialisation that comes after the general template was already used for it.
#define ENGINE_KIND(T, kind)                                          \
    template <>                                                       \
    struct engine::KindOf<T> {                                        \
        static constexpr ::engine::Kind value = ::engine::Kind::kind; \
    }

namespace detail {

template <class T>
concept Comparable = requires(const T& a, const T& b) {
    bool(a == b);
};
// A container can declare == and still fail to compile once its elements have none, so the
// specialisations below ask the element instead. For a vector of optional<int> the question goes
// to optional<int> and from there to int.
template <class T>
struct CanCompare : std::bool_constant<Comparable<T>> {};
template <class T>
struct CanCompare<std::vector<T>> : CanCompare<T> {};
template <class T>
struct CanCompare<std::optional<T>> : CanCompare<T> {};
template <class K, class V>
struct CanCompare<Map<K, V>> : CanCompare<V> {};
template <class T, size_t rank>
struct CanCompare<Array<T, rank>> : CanCompare<T> {};

/// Compares and copies records field by field where the class brings no operators of its own.
bool EqualFields(const Type& type, const void* a, const void* b);
void CopyFields(const Type& type, void* to, const void* from);
void CopyElements(const ValueType& type, void* to, const void* from);

template <class T>
class ValueBase : public ValueType {
public:
    explicit ValueBase(Kind kind) : ValueType(kind, typeid(T)) {}

    // The parentheses value-initialise, so a number starts at 0 and a raw pointer at null. A type
    // without a default constructor gives null, which callers have to expect.
    void* New() const override {
        if constexpr (std::is_default_constructible_v<T>)
            return new T();
        else
            return nullptr;
    }
    void Delete(void* value) const override { delete static_cast<T*>(value); }
    void Copy(void* to, const void* from) const override {
        // Where plain assignment isn't possible, CopyElements does the work by calling back into
        // this handler's own Resize, At, Insert or Create.
        if constexpr (IsCopyable<T>::value)
            *static_cast<T*>(to) = *static_cast<const T*>(from);
        else
            CopyElements(*this, to, from);
    }
    bool Equal(const void* a, const void* b) const override {
        // The class's own == comes first, then a comparison by fields. The kind is checked as well
        // as Class(), because pointers also name a class. What remains compares addresses, so
        // there a value equals only itself.
        if constexpr (CanCompare<T>::value)
            return *static_cast<const T*>(a) == *static_cast<const T*>(b);
        else if (Class() && kind == Kind::Record)
            return EqualFields(*Class(), a, b);
        else
            return a == b;
    }
};

template <class T>
class PlainValue final : public ValueBase<T> {
public:
    using ValueBase<T>::ValueBase;
    const EnumType* Enumeration() const override {
        if constexpr (std::is_enum_v<T>) return EnumType::Of(typeid(T));
        return nullptr;
    }

protected:
    // Tells the number methods how many bytes an enum has, so that one over a one-byte type is
    // read and written as one byte.
    size_t EnumSize() const override { return sizeof(T); }
};

template <class T>
class RecordValue final : public ValueBase<T> {
public:
    using ValueBase<T>::ValueBase;
    const Type* Class() const override { return &Types::Of<T>(); }
    // A record is held by value, so its declared class is its real class and the address needs no
    // adjusting.
    Instance Target(void* value) const override { return {value, &Types::Of<T>()}; }
};

template <class T>
class EventValue final : public ValueBase<T> {
public:
    EventValue() : ValueBase<T>(Kind::Event) {}
    WiredCalls* Wired([[maybe_unused]] void* value) const override {
        if constexpr (isWired) return static_cast<T*>(value);
        return nullptr;
    }
    /// Handlers added by code never move along, the file's calls do.
    void Copy([[maybe_unused]] void* to, [[maybe_unused]] const void* from) const override {
        // Assigning through the base class replaces just the WiredCalls part; handlers already on
        // the target stay where they are.
        if constexpr (isWired) static_cast<WiredCalls&>(*static_cast<T*>(to)) = *static_cast<const T*>(from);
    }
    void DropHandlers(void* value) const override { static_cast<T*>(value)->Clear(); }

private:
    // An event type without this base answers null from Wired() and copies nothing.
    static constexpr bool isWired = std::is_base_of_v<WiredCalls, T>;
};

template <class T>
class ListValue final : public ValueBase<std::vector<T>> {
    using List = std::vector<T>;

public:
    ListValue() : ValueBase<List>(Kind::List) {}
    const ValueType* Element() const override { return &ValueTypeOf<T>(); }
    size_t Count(const void* list) const override { return static_cast<const List*>(list)->size(); }
    // The index must be below Count(). The address holds until the list is resized, which may move
    // its elements.
    void* At(void* list, size_t index) const override { return &(*static_cast<List*>(list))[index]; }
    // New elements are value-initialised, so the element type needs a default constructor.
    void Resize(void* list, size_t count) const override { static_cast<List*>(list)->resize(count); }
};

/// A list of bools as bytes would lose its element addresses; such fields are described as List of char-sized flags.
template <>
class ListValue<bool> final : public ValueBase<std::vector<bool>> {
public:
    // Without Element() and At() such a list can only be made, copied and compared as a whole.
    ListValue() : ValueBase<std::vector<bool>>(Kind::Other) {}
};

template <class T, size_t rank>
class ArrayValue final : public ValueBase<Array<T, rank>> {
    using List = Array<T, rank>;

public:
    ArrayValue() : ValueBase<List>(Kind::Array) {}
    const ValueType* Element() const override { return &ValueTypeOf<T>(); }
    size_t Count(const void* array) const override { return static_cast<const List*>(array)->Count(); }
    void* At(void* array, size_t index) const override { return &(*static_cast<List*>(array))[index]; }
    std::vector<size_t> Lengths(const void* array) const override {
        const auto& lengths = static_cast<const List*>(array)->Lengths();
        return {lengths.begin(), lengths.end()};
    }
    void MakeArray(void* array, const std::vector<size_t>& lengths) const override {
        // Dimensions that weren't given stay 0 and surplus ones are ignored: with rank 2, {3}
        // becomes {3, 0} and {3, 4, 5} becomes {3, 4}.
        std::array<size_t, rank> given{};
        std::copy_n(lengths.begin(), std::min(rank, lengths.size()), given.begin());
        *static_cast<List*>(array) = List(given);
    }
};

/// std::array: always of its full length.
template <class T, size_t count>
class FixedValue final : public ValueBase<std::array<T, count>> {
    using List = std::array<T, count>;

public:
    FixedValue() : ValueBase<List>(Kind::Array) {}
    const ValueType* Element() const override { return &ValueTypeOf<T>(); }
    // The length is part of the type, so Resize and MakeArray are left as the base versions that
    // do nothing.
    size_t Count(const void*) const override { return count; }
    void* At(void* array, size_t index) const override { return &(*static_cast<List*>(array))[index]; }
    std::vector<size_t> Lengths(const void*) const override { return {count}; }
};

template <class K, class V>
class MapValue final : public ValueBase<Map<K, V>> {
    using Table = Map<K, V>;

public:
    MapValue() : ValueBase<Table>(Kind::Map) {}
    const ValueType* Element() const override { return &ValueTypeOf<V>(); }
    const ValueType* Key() const override { return &ValueTypeOf<K>(); }
    size_t Count(const void* map) const override { return static_cast<const Table*>(map)->Count(); }
    void* At(void* map, size_t index) const override { return &static_cast<Table*>(map)->At(index).second; }
    // The key is handed out as const, so that it can't be changed under the entry filed by it.
    const void* KeyAt(const void* map, size_t index) const override {
        return &static_cast<const Table*>(map)->At(index).first;
    }
    void Resize(void* map, size_t count) const override {
        // Emptying is the one resize a map can do. New entries need a key and come through Insert.
        if (count == 0) static_cast<Table*>(map)->Clear();
    }
    void* Insert(void* map, const void* key) const override {
        // The pointer must lead to a real K; nothing is converted here.
        return &(*static_cast<Table*>(map))[*static_cast<const K*>(key)];
    }
};

template <class T>
class OptionalValue final : public ValueBase<std::optional<T>> {
    using Maybe = std::optional<T>;

public:
    OptionalValue() : ValueBase<Maybe>(Kind::Optional) {}
    const ValueType* Element() const override { return &ValueTypeOf<T>(); }
    size_t Count(const void* value) const override { return static_cast<const Maybe*>(value)->has_value(); }
    // Allowed only while Count() is 1, since an empty optional can't be dereferenced. The index is
    // ignored.
    void* At(void* value, size_t) const override { return &**static_cast<Maybe*>(value); }
    void Resize(void* value, size_t count) const override {
        Maybe& maybe = *static_cast<Maybe*>(value);
        // A value that is already there survives a count above 0, and an empty optional gets one
        // default value even for a count of 3.
        if (count == 0)
            maybe.reset();
        else if (!maybe)
            maybe.emplace();
    }
};

template <class T>
class RefValue final : public ValueBase<Ref<T>> {
public:
    RefValue() : ValueBase<Ref<T>>(Kind::Pointer) {}
    const Type* Class() const override { return &Types::Of<T>(); }
    Instance Target(void* value) const override {
        Object* object = GetObject(value);
        // The declared class may be just a base or an interface, so both the address and the Type
        // are taken from the object itself.
        return object ? Instance{dynamic_cast<void*>(object), &object->GetType()} : Instance{};
    }
    bool IsRef() const override { return true; }
    Object* GetObject(const void* value) const override {
        // A T that doesn't derive from Object, such as an interface, needs a cast at run time to
        // reach the Object beside it.
        if constexpr (std::is_base_of_v<Object, T>)
            return const_cast<Object*>(static_cast<const Object*>(static_cast<const Ref<T>*>(value)->Get()));
        else
            return dynamic_cast<Object*>(static_cast<const Ref<T>*>(value)->Get());
    }
    bool SetObject(void* value, Object* object) const override {
        T* found = dynamic_cast<T*>(object);
        // Casting null gives null, so a null object passes this test and clears the reference. An
        // object of another class leaves the reference unchanged.
        if (object && !found) return false;
        *static_cast<Ref<T>*>(value) = found;
        return true;
    }
};

/// shared_ptr and unique_ptr. Copying a unique one copies what it holds.
template <class P>
class OwnerValue final : public ValueBase<P> {
    using T = typename P::element_type;
    // A unique_ptr can't be copy assigned, which is what tells the two apart.
    static constexpr bool isShared = std::is_copy_assignable_v<P>;

public:
    OwnerValue() : ValueBase<P>(Kind::Pointer) {}
    const Type* Class() const override { return &Types::Of<T>(); }
    Instance Target(void* value) const override {
        T* held = static_cast<P*>(value)->get();
        // A pointer declared for a base but holding a derived object answers with the derived
        // class and the start of the whole object, which lets CopyElements make the same class
        // again. Classes without virtual methods carry no run-time type, so for them the declared
        // class is used.
        if (!held) return {};
        if constexpr (std::is_polymorphic_v<T>)
            return {dynamic_cast<void*>(held), &Types::Of(typeid(*held))};
        else
            return {held, &Types::Of<T>()};
    }
    bool Create(void* value, const Type& type) const override {
        P& pointer = *static_cast<P*>(value);
        if constexpr (isShared) {
            auto made = type.Create<T>();
            // When nothing could be made, the pointer keeps its old object.
            if (made) pointer = made;
            return made != nullptr;
        } else if constexpr (std::has_virtual_destructor_v<T> || std::is_final_v<T> || !std::is_polymorphic_v<T>) {
            // A unique_ptr deletes through T. Without a virtual destructor that is only correct
            // for an object of exactly T, so derived classes are accepted only where T has one.
            if (!type.Is(Types::Of<T>()) || (!std::has_virtual_destructor_v<T> && &type != &Types::Of<T>()))
                return false;
            void* whole = type.New();
            // New() gives the whole object, while the pointer needs its T part, which may start at
            // another address.
            if (whole) pointer.reset(static_cast<T*>(type.Cast(whole, Types::Of<T>())));
            return whole != nullptr;
        }
        // Reached for a unique_ptr to a polymorphic, non-final T without a virtual destructor,
        // which refuses whatever class is given.
        return false;
    }
    /// Count is 0 or 1; resizing to 0 clears.
    size_t Count(const void* value) const override { return *static_cast<const P*>(value) != nullptr; }
    void Resize(void* value, size_t count) const override {
        // A count of 1 does nothing, because the class to make isn't known here; Create takes it.
        if (count == 0) static_cast<P*>(value)->reset();
    }
};

template <class T>
struct MakeValueType {
    static const ValueType& Get() {
        // Classes derived from WiredCalls are handled as events. WiredCalls itself is left out, as
        // it has no Clear() for EventValue to call.
        if constexpr (std::is_base_of_v<WiredCalls, T> && !std::is_same_v<WiredCalls, T>) {
            // Built at first use and kept from then on, so its address can be stored.
            static const EventValue<T> type;
            return type;
        } else if constexpr (KindOf<T>::value == Kind::Record) {
            static const RecordValue<T> type(Kind::Record);
            return type;
        } else {
            static const PlainValue<T> type(KindOf<T>::value);
            return type;
        }
    }
};
// `made` is const and has no initialiser, which C++ accepts because the handler classes write
// their own default constructors. A new handler needs one too.
#define ENGINE_VALUE_TEMPLATE(parameters, type, implementation) \
    template <parameters>                                       \
    struct MakeValueType<type> {                                \
        static const ValueType& Get() {                         \
            static const implementation made;                   \
            return made;                                        \
        }                                                       \
    }
// The preprocessor splits macro arguments at bare commas, so a comma inside a template list has to
// be passed under a name.
#define ENGINE_COMMA ,
ENGINE_VALUE_TEMPLATE(class T, std::vector<T>, ListValue<T>);
ENGINE_VALUE_TEMPLATE(class T ENGINE_COMMA size_t rank, Array<T ENGINE_COMMA rank>, ArrayValue<T ENGINE_COMMA rank>);
ENGINE_VALUE_TEMPLATE(class T ENGINE_COMMA size_t n, std::array<T ENGINE_COMMA n>, FixedValue<T ENGINE_COMMA n>);
ENGINE_VALUE_TEMPLATE(class K ENGINE_COMMA class V, Map<K ENGINE_COMMA V>, MapValue<K ENGINE_COMMA V>);
ENGINE_VALUE_TEMPLATE(class T, std::optional<T>, OptionalValue<T>);
// Needed beside the WiredCalls test in MakeValueType, since an event without that base would
// otherwise be taken for a record.
ENGINE_VALUE_TEMPLATE(class... Args, Event<Args...>, EventValue<Event<Args...>>);
ENGINE_VALUE_TEMPLATE(class T, Ref<T>, RefValue<T>);
ENGINE_VALUE_TEMPLATE(class T, std::shared_ptr<T>, OwnerValue<std::shared_ptr<T>>);
ENGINE_VALUE_TEMPLATE(class T, std::unique_ptr<T>, OwnerValue<std::unique_ptr<T>>);

}  // namespace detail

template <class T>
const ValueType& ValueTypeOf() {
    return detail::MakeValueType<T>::Get();
}

}  // namespace engine

ENGINE_KIND(bool, Bool);
// Two widths share Char; Whole and SetWhole tell them apart by the handler's `cpp`.
ENGINE_KIND(char, Char);
ENGINE_KIND(char16_t, Char);
ENGINE_KIND(int8_t, Int8);
ENGINE_KIND(uint8_t, UInt8);
ENGINE_KIND(int16_t, Int16);
ENGINE_KIND(uint16_t, UInt16);
ENGINE_KIND(int32_t, Int32);
ENGINE_KIND(uint32_t, UInt32);
ENGINE_KIND(int64_t, Int64);
ENGINE_KIND(uint64_t, UInt64);
ENGINE_KIND(float, Float);
ENGINE_KIND(double, Double);
ENGINE_KIND(long double, Decimal);
ENGINE_KIND(std::string, Text);
ENGINE_KIND(engine::DateTime, DateTime);
ENGINE_KIND(engine::TimeSpan, TimeSpan);
