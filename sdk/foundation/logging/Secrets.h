#pragma once
#include <string>

namespace Quorvane::FilteredLogger {

/// What no line of the log may tell, such as the phone's advertising id, wherever it stands: in addresses, requests,
/// messages of others. Any thread.
class Secrets {
public:
    /// For the rest of the run. Texts of a few letters are none: they would blot out ordinary words.
    static void Add(const std::string& secret);
    /// The text with the last letters of each secret only, by which testers still know it.
    static std::string HideIn(std::string text);
};

}  // namespace Quorvane::FilteredLogger
