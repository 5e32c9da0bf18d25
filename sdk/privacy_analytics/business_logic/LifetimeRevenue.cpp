/*
 * Keeps a running sum in the settings store as text, written after each accepted increase and read
 * back on construction.
 */
#include "sdk/privacy_analytics/business_logic/LifetimeRevenue.h"

#include <cmath>

#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/text/Parse.h"

using namespace engine;

namespace Quorvane::BusinessLogic {

void LifetimeRevenue::Increase(double amount) {
    // NaN or infinity would stay in each later sum, and a negative amount would lower it.
    if (!std::isfinite(amount) || amount < 0) return;  // one such report must not spoil the sum for good
    lifetimeRevenue += amount;
    SaveLifetimeRevenue();
}

double LifetimeRevenue::GetLifetimeRevenue() {
    // Missing or unreadable text counts as 0.
    return lifetimeRevenue = ParseNumber<double>(SettingsStore::GetText(prefsKey)).value_or(0);
}

void LifetimeRevenue::SaveLifetimeRevenue() const {
    // A fixed locale keeps the text the same whatever language the phone uses.
    SettingsStore::SetText(prefsKey, ToText(lifetimeRevenue, "", Locale::Invariant()));
}

}  // namespace Quorvane::BusinessLogic
