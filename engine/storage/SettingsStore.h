#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// The lasting key-value store. A change is visible at once to every reader; it reaches the disk on pause, on quit,
/// before a scene load and within half a second. Any thread.
class SettingsStore {
public:
    /// An absent key or a value of another type gives the default.
    static int32_t GetInt(std::string_view key, int32_t otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = "");

    /// Replaces value and type.
    static void SetInt(std::string_view key, int32_t value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    /// Whatever the type.
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    /// Saves at once.
    static void DeleteAll();

    /// On the disk when it returns. False after an error line when that failed: the changes stay pending.
    static bool Save();

    /// The process dies without a chance to save: what is pending is lost, and nothing is stored until the next one.
    static void Kill();
};

}  // namespace engine
