#pragma once
#include <string>

/// Turns the names of some stored values into others that tell nothing, and back.
class EncryptionUtility {
public:
    static std::string EncryptString(const std::string& input);
    static std::string DecryptString(const std::string& input);
};
