/*
 * Keeps a fixed-length row of numbers in the settings store and holds none in memory: with the
 * prefix "a", index 2 is read and written under "a_2".
 */
#pragma once
#include <stdexcept>

#include "engine/storage/SettingsStore.h"

/// Numbers that live in the settings store, each under "prefix_index".
class StoredIntArray {
public:
    std::string keyPrefix;
    int length;

    StoredIntArray(std::string keyPrefix, int length) : keyPrefix(std::move(keyPrefix)), length(length) {}

    int Length() const { return length; }
    int Get(int index) const { return engine::SettingsStore::GetInt(Key(index)); }
    void Set(int index, int value) {
        engine::SettingsStore::SetInt(Key(index), value);
        engine::SettingsStore::Save();
    }

private:
    std::string Key(int index) const {
        // Get and Set both build the key first, so a bad index throws before the store is touched.
        if (index < 0 || index >= length) throw std::out_of_range("Index out of range");
        return keyPrefix + "_" + std::to_string(index);
    }
};
