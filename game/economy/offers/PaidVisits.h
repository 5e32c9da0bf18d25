#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/storage/SettingsStore.h"
#include "game/services/promotion/DisplayAppEnumType.h"

/// The promoted apps whose pages have paid their coins: each pays once, wherever its page was opened. Stored.
class PaidVisits {
public:
    /// All places that offer this visit hear of it.
    static inline engine::Static<engine::Event<DisplayAppEnumType>> AddedEvent;

    static bool Has(DisplayAppEnumType app) { return engine::SettingsStore::GetInt(Key(app)) == 1; }
    /// The first one that has not paid yet; NONE without one.
    static DisplayAppEnumType FirstMissing(const std::vector<DisplayAppEnumType>& apps) {
        const auto found = std::ranges::find_if_not(apps, &PaidVisits::Has);
        return found == apps.end() ? DisplayAppEnumType::NONE : *found;
    }
    static void Add(DisplayAppEnumType app) {
        engine::SettingsStore::SetInt(Key(app), 1);
        AddedEvent.Raise(app);
    }

private:
    static std::string Key(DisplayAppEnumType app) { return "cscpunl_" + std::to_string(int(app)); }
};
