/*
 * Reads typed values out of the variant behind JavaValue and decides which parameter kinds a value
 * fits. Find does the lookup, looking through wrapper objects, and the As methods for numbers,
 * bools, texts and lists build on it. A value of the wrong kind ends in a JavaError whose message
 * is made with CallText. Fits answers the same question by the kind's name and without throwing,
 * so a change to one side usually needs a look at the other.
 */
#include "engine/device/CallText.h"
#include "engine/device/JavaClass.h"

namespace engine {

/// The value as this type, also out of an object that only wraps it.
template <class T>
const T* JavaValue::Find() const {
    // The value itself is tried first, then what its object wraps, and so on inwards until a null
    // value ends the search. The pointer leads into this value or the wrapped one, so it must not
    // be kept beyond a change to either.
    if (const T* found = std::get_if<T>(&data)) return found;
    const JavaRef* ref = std::get_if<JavaRef>(&data);
    return ref && !ref->Object()->value.IsNull() ? ref->Object()->value.Find<T>() : nullptr;
}

static JavaError WrongKind(const JavaValue& value, const char* wanted) {
    return JavaError(value.CallText() + " is no " + wanted);
}

/// `widest`: how many of the number types, from the narrowest on, can be read without loss.
double JavaValue::Number(const char* wanted, size_t widest) const {
    // AsFloat passes 3, so int, long and float are accepted and a double throws. AsInt passes 1,
    // which leaves int alone. The trip through double is exact for each 32-bit integer.
    if (const auto* number = Find<int32_t>()) return *number;
    if (const auto* number = Find<int64_t>(); number && widest > 1) return double(*number);
    if (const auto* number = Find<float>(); number && widest > 2) return *number;
    if (const auto* number = Find<double>(); number && widest > 3) return *number;
    throw WrongKind(*this, wanted);
}

bool JavaValue::AsBool() const {
    if (const bool* value = Find<bool>()) return *value;
    throw WrongKind(*this, "bool");
}
int32_t JavaValue::AsInt() const {
    return int32_t(Number("int", 1));
}
int64_t JavaValue::AsLong() const {
    // A long is read directly because a double holds all whole numbers only up to 2^53, and larger
    // ids would come back changed. Number then merely has to cover the int, and a float or double
    // throws.
    const auto* number = Find<int64_t>();
    return number ? *number : int64_t(Number("long", 1));
}
float JavaValue::AsFloat() const {
    return float(Number("float", 3));
}
double JavaValue::AsDouble() const {
    return Number("double", 4);
}

std::optional<std::string> JavaValue::AsText() const {
    // Null gives an empty optional, so callers can tell it from an empty text. AsList makes no
    // such difference: null and an empty list both read as empty.
    if (IsNull()) return {};
    if (const auto* text = Find<std::string>()) return *text;
    throw WrongKind(*this, "text");
}
JavaArguments JavaValue::AsList() const {
    if (IsNull()) return {};
    if (const auto* list = Find<JavaArguments>()) return *list;
    throw WrongKind(*this, "list");
}
JavaRef JavaValue::AsRef() const {
    if (IsNull()) return {};
    if (const auto* object = std::get_if<JavaRef>(&data)) return *object;
    throw WrongKind(*this, "object");
}
JavaListener JavaValue::AsListener() const {
    // Null throws here, unlike in AsText, AsList and AsRef, so callers have to test IsNull first.
    if (const auto* listener = std::get_if<JavaListener>(&data)) return *listener;
    throw WrongKind(*this, "listener");
}

// The wrapped value comes first, then the entries, then the class name without its package:
// "java.util.ArrayList" becomes "ArrayList". For a name without a dot rfind gives npos, and adding
// 1 wraps round to 0, which keeps the whole name.
static std::string ObjectText(const JavaObject& object) {
    if (!object.value.IsNull()) return object.value.CallText();
    if (!object.entries.IsEmpty()) return CallText(object.entries);
    return object.className.substr(object.className.rfind('.') + 1);
}

std::string JavaValue::CallText() const {
    // Null, objects and listeners are handled here and other types go to the free function. It
    // needs the qualifier engine:: because the member of the same name hides it.
    return std::visit(
        [](const auto& value) -> std::string {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::monostate>)
                return "null";
            else if constexpr (std::is_same_v<T, JavaRef>)
                return ObjectText(*value.Object());
            else if constexpr (std::is_same_v<T, JavaListener>)
                return value.Interface().substr(value.Interface().rfind('.') + 1);
            else
                return engine::CallText(value);
        },
        data);
}

bool JavaValue::Fits(std::string_view kind, bool widened) const {
    static constexpr std::string_view numbers[] = {"int", "long", "float", "double"};
    // The place in `numbers` is the width, and 4 means no number at all. As 4 is neither equal to
    // nor below any index, a text or null fits no number kind.
    const size_t own = Find<int32_t>() ? 0 : Find<int64_t>() ? 1 : Find<float>() ? 2 : Find<double>() ? 3 : 4;
    if (const auto* wanted = std::ranges::find(numbers, kind); wanted != std::end(numbers)) {
        const size_t index = size_t(wanted - numbers);
        // An int (0) fits "long" (1) only when widened, since 0 < 1. A long does not fit "int"
        // either way.
        return own == index || (widened && own < index);
    }
    // Numbers and bool are settled before the null test because Java's primitive types cannot be
    // null. The kinds below it accept null.
    if (kind == "bool") return Find<bool>();
    if (IsNull()) return true;
    if (kind == "text") return Find<std::string>();
    if (kind == "list") return Find<JavaArguments>();
    if (kind == "listener") return std::holds_alternative<JavaListener>(data);
    return std::holds_alternative<JavaRef>(data);
}

}  // namespace engine
