/*
 * Works out which apps a place may promote and draws from them at random. Refresh starts from the
 * remote order or, without one, from the caller's list, can append the catalogue's offers, and
 * writes the filtered result back to the caller. Draw takes from a separate pool that outlasts
 * single calls.
 */
#include "game/services/promotion/CrossPromoOrder.h"

#include <algorithm>

#include "engine/core/Enums.h"
#include "engine/math/Random.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/promotion/DisplayAppCrossPromo.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

using namespace engine;

static void AddNew(CrossPromoOrder::Apps& apps, DisplayAppEnumType app) {
    // The first position of a duplicate wins: A, B, A becomes A, B.
    if (app != DisplayAppEnumType::NONE && std::ranges::count(apps, app) == 0) apps.push_back(app);
}

void CrossPromoOrder::Refresh(Apps& order, bool useAllAvailable) {
    // While no app has been read, each refresh asks again, so remote values that arrive late are
    // still picked up.
    if (remoteCrossPromoOrder.empty()) ReadRemoteOrder();
    if (!remoteCrossPromoOrder.empty()) order = remoteCrossPromoOrder;
    if (useAllAvailable)
        for (const auto& entry : DisplayAppCrossPromoConfig::Instance()->AllAvailableIconInfos())
            AddNew(order, entry->AppEnumType());
    try {
        order = Available(order);
    } catch (const std::exception& error) {
        // With both lists empty, Draw returns null instead of offering apps that were not checked.
        order.clear();
        crossPromoPool.clear();
        LogError(std::string("Cross Promo available: ") + error.what());
    }
}

void CrossPromoOrder::ReadRemoteOrder() {
    for (const std::string& name : Utils::RemoteValue::GetSplitParameters(';', remoteKey, "")) {
        if (const auto app = Parse<DisplayAppEnumType>(name, true))
            AddNew(remoteCrossPromoOrder, *app);
        else
            LogError("Cross Promo order: no app is called \"" + name + "\"");
    }
}

CrossPromoOrder::Apps CrossPromoOrder::Available(const Apps& order) {
    auto* roster = NewCarCounterManager::Instance();
    // Without a roster no app is held back on this ground.
    const auto unlocksVehicle = [&](DisplayAppEnumType app) { return roster && roster->IsCrossPromoOnList(app); };
    auto* catalogue = DisplayAppCrossPromoConfig::Instance();
    const DisplayAppEnumType running = catalogue->CurrentAppSettingsEnum();
    Apps kept;
    for (DisplayAppEnumType app : order)
        if (DisplayAppCrossPromo::IsUrlIconAvailable(app) && catalogue->GetAppSettingsInfo(app) &&
            !unlocksVehicle(app) && app != running)
            AddNew(kept, app);
    return kept;
}

DisplayAppEntry CrossPromoOrder::Draw(const Apps& order) {
    if (order.empty()) return nullptr;
    // Refilled only when used up: of three apps, three draws give each once, and the fourth begins
    // a new round.
    if (crossPromoPool.empty()) crossPromoPool = order;
    const auto drawn = crossPromoPool.begin() + Random::Shared().Range(0, int(crossPromoPool.size()));
    // Copied before the erase, which invalidates the iterator.
    const DisplayAppEnumType app = *drawn;
    crossPromoPool.erase(drawn);
    return DisplayAppCrossPromoConfig::Instance()->GetAppSettingsInfo(app);
}

void CrossPromoOrder::LogError(const std::string& text) const {
    Log::Error("[ZENTOR] [" + bindingName + "] " + text);
}
