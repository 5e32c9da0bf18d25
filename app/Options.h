#pragma once
#include <string>

/// What the command line asks for.
struct Options {
    std::string edition = "Edition01";
    bool headless = false;  ///< a run without a window that says how it ended
    int runs = 0;           ///< at least so many without a window
    std::string picture;    ///< file for a picture of the game; no window either
    double at = 3;          ///< seconds of game time before that picture
    bool help = false;

    /// Throws `std::invalid_argument`.
    static Options Read(int count, const char* const* arguments);
    static const char* const Help;
};
