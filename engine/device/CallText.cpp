/*
 * Turns numbers and values of run-time type into the text that the journal shows.
 */
#include "engine/device/CallText.h"

#include <charconv>

#include "engine/core/Values.h"

namespace engine {

template <class T>
static std::string ShortestText(T number) {
    char text[32];
    // to_chars writes the shortest text that reads back as the same number.
    return {text, std::to_chars(text, std::end(text), number).ptr};
}
std::string NumberText(double number) {
    return ShortestText(number);
}
std::string NumberText(float number) {
    return ShortestText(number);
}

std::string CallText(const Value& value) {
    if (!value) return "null";
    const ValueType& type = value.Type();
    if (type.kind == Kind::Bool) return CallText(type.Whole(value.Data()) != 0);
    if (type.kind == Kind::Text) return CallText(*static_cast<const std::string*>(value.Data()));
    // Narrowed again first: 0.1f written as a double would read 0.10000000149011612 instead of
    // 0.1.
    if (type.kind == Kind::Float) return NumberText(float(type.Number(value.Data())));
    return type.IsNumber() ? NumberText(type.Number(value.Data())) : "?";
}

}  // namespace engine
