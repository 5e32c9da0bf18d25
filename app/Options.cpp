#include "app/Options.h"

#include <charconv>
#include <stdexcept>

const char* const Options::Help = R"(game [edition] [options]

  edition                     Edition01 when left out
  --headless                  plays without a window and says how it ended
  --picture FILE [--at SECONDS]
                              saves a picture (PNG) of the game after so many seconds
  --help                      shows this text
)";

static double ReadSeconds(const std::string& text) {
    double seconds = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
    if (error != std::errc() || end != text.data() + text.size() || !(seconds >= 0 && seconds <= 3600))
        throw std::invalid_argument("--at needs seconds from 0 to 3600, not \"" + text + "\"");
    return seconds;
}

Options Options::Read(int count, const char* const* arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        const auto value = [&]() -> std::string {
            if (i + 1 == count) throw std::invalid_argument(argument + " needs a value");
            return arguments[++i];
        };
        if (argument == "--headless")
            options.headless = true;
        else if (argument == "--picture")
            options.picture = value();
        else if (argument == "--at")
            options.at = ReadSeconds(value());
        else if (argument == "--help")
            options.help = true;
        else if (argument.starts_with("-"))
            throw std::invalid_argument("there is no option " + argument + "; see --help");
        else
            options.edition = argument;
    }
    return options;
}
