#pragma once
#include <string>

/// What the command line asks for.
struct Options {
    std::string edition = "Edition01";
    bool headless = false;  ///< played by script without a window
    int runs = 0;           ///< so many of them then; with 0 it goes on through the first levels
    bool screens = false;   ///< the screens around the game are opened, used and closed; no window
    int distances = 0;      ///< how far upgrades carry is measured with so many runs of each; no window
    int luck = 0;           ///< plays without a window that differ only in it draw other random numbers
    std::string film;       ///< folder for pictures of that play
    double every = 1;       ///< seconds from one of them to the next
    std::string picture;    ///< file for a picture of the game; no window either
    double at = 3;          ///< seconds that a person waits for that picture
    std::string locale;  ///< such as "de-DE": the phone's; without it that of the desktop, or English without a window
    bool help = false;

    /// Throws `std::invalid_argument`.
    static Options Read(int count, const char* const* arguments);
};
