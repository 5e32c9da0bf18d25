#pragma once
#include <concepts>
#include <source_location>
#include <string>
#include <string_view>
#include <type_traits>

namespace Quorvane::FilteredLogger {

/// What is logged and where: a text, or a function that writes one, called only when some output takes the line.
/// It lives for one call.
class Message {
public:
    template <class Text>
    requires std::convertible_to<const Text&, std::string_view> Message(
        const Text& text, std::source_location caller = std::source_location::current())
        : caller(caller), text(text) {}

    template <class Builder>
    requires std::convertible_to<std::invoke_result_t<const Builder&>, std::string> Message(
        const Builder& builder, std::source_location caller = std::source_location::current())
        : caller(caller),
          builder(&builder),
          build([](const void* builder) -> std::string { return (*static_cast<const Builder*>(builder))(); }) {}

    std::string GetMessage() const { return build ? build(builder) : std::string(text); }

    const std::source_location caller;

private:
    std::string_view text;
    const void* builder = nullptr;
    std::string (*build)(const void* builder) = nullptr;
};

/// A pattern with places {0}, {1} ... and where it is used.
struct MessageFormat {
    template <class Text>
    requires std::convertible_to<const Text&, std::string_view> MessageFormat(
        const Text& text, std::source_location caller = std::source_location::current())
        : text(text), caller(caller) {}

    std::string_view text;
    std::source_location caller;
};

}  // namespace Quorvane::FilteredLogger
