/*
 * Caches one settings key per object, with the same three steps for each type: refresh reads the
 * store while the cache holds its unread mark, get returns the cache, and set writes both if the
 * value differs.
 */
#include "game/core/flow/StoredValue.h"

#include "engine/storage/SettingsStore.h"

using engine::SettingsStore;

void StoredValue::RefreshValueInt() {
    // A stored -1 looks unread and is fetched again on each call, with the same result.
    if (_intValue == -1) _intValue = SettingsStore::GetInt(PrefsName, DefaultIntValue);
}
int StoredValue::ValueInt() {
    RefreshValueInt();
    return _intValue;
}
int StoredValue::GetInt(int defaultValue) {
    // Matters only until a value is cached: with no stored key, GetInt(5) caches 5, and a later
    // GetInt(7) still gives 5.
    DefaultIntValue = defaultValue;
    return ValueInt();
}
void StoredValue::SetInt(int value) {
    // The comparison includes the default: setting 0 on a missing key with default 0 writes
    // nothing.
    if (ValueInt() == value) return;
    _intValue = value;
    SettingsStore::SetInt(PrefsName, value);
}

void StoredValue::RefreshValueFloat() {
    if (_floatValue == -1) _floatValue = SettingsStore::GetFloat(PrefsName, DefaultFloatValue);
}
float StoredValue::ValueFloat() {
    RefreshValueFloat();
    return _floatValue;
}
float StoredValue::GetFloat(float defaultValue) {
    DefaultFloatValue = defaultValue;
    return ValueFloat();
}
void StoredValue::SetFloat(float value) {
    if (ValueFloat() == value) return;
    _floatValue = value;
    SettingsStore::SetFloat(PrefsName, value);
}

void StoredValue::RefreshValueString() {
    // An empty text is the unread mark here.
    if (_stringValue.empty()) _stringValue = SettingsStore::GetText(PrefsName, DefaultStringValue);
}
const std::string& StoredValue::ValueString() {
    RefreshValueString();
    // Refers to the cache itself, so a later SetString changes what the caller sees.
    return _stringValue;
}
const std::string& StoredValue::GetString(const std::string& defaultValue) {
    DefaultStringValue = defaultValue;
    return ValueString();
}
void StoredValue::SetString(const std::string& value) {
    if (ValueString() == value) return;
    _stringValue = value;
    SettingsStore::SetText(PrefsName, value);
}
