/*
 * Goes through the command line once from left to right and fills an Options. Flags set a bool,
 * options with a value take the next argument too, and an argument without a leading dash names
 * the edition. The first argument that can't be used ends the reading with an exception, so nobody
 * gets a half-filled Options.
 */
#include "app/Options.h"

#include <charconv>
#include <stdexcept>

// The type of the limit picks how the text is read: with 3600.0 "2.5" is a number, with 10000 the
// int stops at the dot and the text is refused.
template <class Number>
static Number ReadNumber(const std::string& option, const std::string& text, Number most) {
    Number number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The range is tested with a negation so that "nan", which from_chars reads into a double,
    // fails too.
    if (error != std::errc() || end != text.data() + text.size() || !(number >= 0 && number <= most))
        throw std::invalid_argument(option + " needs a number from 0 to " + std::to_string(int(most)) + ", not \"" +
                                    text + "\"");
    return number;
}

Options Options::Read(int count, const char* const* arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        // Moves i on, so that the loop doesn't meet the value again as an argument of its own.
        const auto value = [&]() -> std::string {
            if (i + 1 == count) throw std::invalid_argument(argument + " needs a value");
            return arguments[++i];
        };
        if (argument == "--headless")
            options.headless = true;
        else if (argument == "--runs")
            options.runs = ReadNumber(argument, value(), 10000);
        else if (argument == "--screens")
            options.screens = true;
        else if (argument == "--distances")
            options.distances = ReadNumber(argument, value(), 1000);
        else if (argument == "--luck")
            options.luck = ReadNumber(argument, value(), 1000000);
        else if (argument == "--film")
            options.film = value();
        else if (argument == "--every")
            options.every = ReadNumber(argument, value(), 3600.0);
        else if (argument == "--picture")
            options.picture = value();
        else if (argument == "--at")
            options.at = ReadNumber(argument, value(), 3600.0);
        else if (argument == "--locale")
            options.locale = value();
        else if (argument == "--help")
            options.help = true;
        else if (argument.starts_with("-"))
            throw std::invalid_argument("there is no option " + argument + "; see --help");
        else
            options.edition = argument;
    }
    return options;
}
