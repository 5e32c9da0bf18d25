/*
 * Holds the parts of ValueType that don't depend on a template: reading, writing and converting
 * numbers, copying and comparing by fields or elements, and running the calls wired to an event.
 * Number access goes through WithNumberType, which turns a run-time kind back into a C++ type.
 * Value::As builds its conversions on that access. The copy functions and the handlers' Copy call
 * each other, so nested records and containers are followed to their innermost values.
 */
#include "engine/core/Values.h"

#include <cmath>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/ValueTypes.h"

namespace engine {

namespace {
/// Calls `use` with a null pointer of the C++ type behind a number kind.
template <class Use>
auto WithNumberType(Kind kind, size_t enumSize, Use use) {
    // The pointer serves only to carry the type into `use` and is never read. Its result must have
    // the same type for each N, as the return type is deduced. Callers check the kind first,
    // because one that is no number ends in the int32_t branch.
    switch (kind) {
        case Kind::Bool:
            return use(static_cast<bool*>(nullptr));
        case Kind::Int8:
            return use(static_cast<int8_t*>(nullptr));
        case Kind::UInt8:
            return use(static_cast<uint8_t*>(nullptr));
        case Kind::Int16:
            return use(static_cast<int16_t*>(nullptr));
        case Kind::Char:
        case Kind::UInt16:
            return use(static_cast<uint16_t*>(nullptr));
        case Kind::UInt32:
            return use(static_cast<uint32_t*>(nullptr));
        case Kind::Int64:
            return use(static_cast<int64_t*>(nullptr));
        case Kind::UInt64:
            return use(static_cast<uint64_t*>(nullptr));
        case Kind::Float:
            return use(static_cast<float*>(nullptr));
        case Kind::Double:
            return use(static_cast<double*>(nullptr));
        case Kind::Decimal:
            return use(static_cast<long double*>(nullptr));
        case Kind::Enum:
            // Enums go by their size in bytes; one of 4 bytes falls through to int32_t.
            if (enumSize == 1) return use(static_cast<int8_t*>(nullptr));
            if (enumSize == 2) return use(static_cast<int16_t*>(nullptr));
            if (enumSize == 8) return use(static_cast<int64_t*>(nullptr));
            [[fallthrough]];
        default:
            return use(static_cast<int32_t*>(nullptr));
    }
}
}  // namespace

int64_t ValueType::Whole(const void* value) const {
    // Read as unsigned, so a char with the bits 0xE9 gives 233 and not -23 where char is signed.
    // That matches the range 0 to 255 that SetWhole accepts.
    if (kind == Kind::Char && cpp == typeid(char)) return *static_cast<const unsigned char*>(value);
    return WithNumberType(kind, EnumSize(), [&]<class N>(N*) { return int64_t(*static_cast<const N*>(value)); });
}

bool ValueType::SetWhole(void* value, int64_t number) const {
    if (kind == Kind::Char && cpp == typeid(char)) {
        *static_cast<char*>(value) = char(number);
        return number >= 0 && number < 256;
    }
    return WithNumberType(kind, EnumSize(), [&]<class N>(N*) {
        // A number outside the range of N is refused before anything is written: 300 for a UInt8
        // gives false and keeps the old value. Bool skips the test and becomes true for anything
        // but 0; floating types take the nearest value they have.
        if constexpr (std::is_integral_v<N> && !std::is_same_v<N, bool>)
            if (!std::in_range<N>(number) && !(std::is_same_v<N, uint64_t> && number >= 0)) return false;
        *static_cast<N*>(value) = N(number);
        return true;
    });
}

double ValueType::Number(const void* value) const {
    return WithNumberType(kind, EnumSize(), [&]<class N>(N*) { return double(*static_cast<const N*>(value)); });
}

void ValueType::SetNumber(void* value, double number) const {
    WithNumberType(kind, EnumSize(), [&]<class N>(N*) {
        if constexpr (std::is_floating_point_v<N>)
            *static_cast<N*>(value) = N(number);
        else if (std::isfinite(number) && std::fabs(number) < 9.2e18)
            SetWhole(value, int64_t(std::nearbyint(number)));
    });
}

Value Value::As(const ValueType& wanted) const {
    if (!type) return {};
    // The same type needs no conversion, and the result shares its data with this value. The other
    // paths fill a new one.
    if (wanted.cpp == type->cpp) return *this;
    Value made(wanted);
    const bool isNumber = type->IsNumber() || type->kind == Kind::Bool;
    // A null reference converts to any reference type, since SetObject accepts null.
    if (wanted.IsRef() && type->IsRef()) return wanted.SetObject(made.Data(), type->GetObject(Data())) ? made : Value();
    if (!isNumber || !(wanted.IsNumber() || wanted.kind == Kind::Bool)) return {};
    // Whole numbers skip the detour over double, which has 53 bits of precision and would turn
    // 9007199254740993 into 9007199254740992.
    if (type->IsWhole() && wanted.IsWhole()) return wanted.SetWhole(made.Data(), type->Whole(Data())) ? made : Value();
    wanted.SetNumber(made.Data(), type->Number(Data()));
    return made;
}

void WiredCall::Run(const std::vector<Value>& raised) const {
    Object* object = target;
    // A target that is gone is passed over without a warning.
    if (!object) return;
    const Type& type = object->GetType();
    void* whole = dynamic_cast<void*>(object);
    // Fixed arguments are tried alone. Otherwise the event's own arguments come first, and an
    // operation without parameters is tried only if that call wasn't possible.
    const bool isDone = hasWith ? type.Call(whole, operation, with)
                                : type.Call(whole, operation, raised) || type.Call(whole, operation);
    if (!isDone)
        Log::Warning(object->Describe() + " has no operation " + operation + " for the arguments of a wired call");
}

void WiredCalls::RunWired(const std::vector<Value>& raised) const {
    const std::vector<WiredCall> calls = wired;  // a call may destroy the owner of this list
    for (const WiredCall& call : calls) {
        // Caught call by call, so one that throws doesn't keep the later ones from running.
        try {
            call.Run(raised);
        } catch (...) {
            // The target is checked again, because the call that failed may have destroyed it.
            Log::Failure((call.target ? call.target->Describe() : "a destroyed object") + ", " + call.operation);
        }
    }
}

bool detail::EqualFields(const Type& type, const void* a, const void* b) {
    // Stops at the first difference; a class without described fields counts as equal.
    for (const Field& field : type.Fields())
        if (!field.type->Equal(field.Get(a), field.Get(b))) return false;
    return true;
}

void detail::CopyFields(const Type& type, void* to, const void* from) {
    for (const Field& field : type.Fields()) field.type->Copy(field.Get(to), field.Get(from));
}

void detail::CopyElements(const ValueType& type, void* to, const void* from) {
    // At and Target take a pointer that isn't const, but the source is only read. It must not be
    // the target itself, which is emptied first in some branches.
    void* source = const_cast<void*>(from);
    if (type.kind == Kind::Pointer) {
        type.Resize(to, 0);
        const Instance held = type.Target(source);
        // The new object has the real class of the source, not the declared one. A null source, or
        // a class the pointer can't hold, leaves the target empty.
        if (held && type.Create(to, *held.type)) CopyFields(*held.type, type.Target(to).object, held.object);
    } else if (type.kind == Kind::Map) {
        type.Resize(to, 0);
        // Insert adds a default value under the key, which is then filled. Going by index keeps
        // the order of the entries.
        for (size_t i = 0; i < type.Count(from); ++i)
            type.Element()->Copy(type.Insert(to, type.KeyAt(from, i)), type.At(source, i));
    } else if (type.kind == Kind::Record) {
        // Records have no elements, so their fields are followed instead.
        CopyFields(*type.Class(), to, from);
    } else if (type.Element()) {
        // An empty optional has a count of 0 and so clears the target. Maps have an Element() too
        // and must be dealt with before this branch.
        type.Resize(to, type.Count(from));
        for (size_t i = 0; i < type.Count(from); ++i) type.Element()->Copy(type.At(to, i), type.At(source, i));
    }
}

}  // namespace engine
