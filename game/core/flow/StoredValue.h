#pragma once
#include <string>

/// One key of the settings store with a cached value: read on first use, written only on change.
/// One object is meant for one type; whole numbers and bools share their cache.
class StoredValue {
public:
    std::string PrefsName;
    int DefaultIntValue = 0;
    float DefaultFloatValue = 0;
    std::string DefaultStringValue;

    StoredValue(std::string key, int defaultValue) : PrefsName(std::move(key)), DefaultIntValue(defaultValue) {}
    StoredValue(std::string key, bool defaultValue) : StoredValue(std::move(key), defaultValue ? 1 : 0) {}
    StoredValue(std::string key, float defaultValue) : PrefsName(std::move(key)), DefaultFloatValue(defaultValue) {}
    StoredValue(std::string key, const char* defaultValue)
        : PrefsName(std::move(key)), DefaultStringValue(defaultValue) {}

    int ValueInt();
    void SetInt(int value);
    int GetInt(int defaultValue);
    void RefreshValueInt();

    bool ValueBool() { return ValueInt() == 1; }
    void SetBool(bool value) { SetInt(value ? 1 : 0); }
    bool GetBool(bool defaultValue) { return GetInt(defaultValue ? 1 : 0) == 1; }

    float ValueFloat();
    void SetFloat(float value);
    float GetFloat(float defaultValue);
    void RefreshValueFloat();

    const std::string& ValueString();
    void SetString(const std::string& value);
    const std::string& GetString(const std::string& defaultValue);
    void RefreshValueString();

private:
    int _intValue = -1;  ///< -1 = not read yet
    float _floatValue = -1;
    std::string _stringValue;
};
