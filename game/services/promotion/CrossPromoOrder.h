#pragma once
#include <string>
#include <vector>

#include "game/services/promotion/DisplayAppCrossPromoInfo.h"

/// In what order one place of the game - a kind of billboard, a store, the more-games screen - promotes the maker's
/// apps, and the draw among them. It outlives the scenes.
class CrossPromoOrder {
public:
    using Apps = std::vector<DisplayAppEnumType>;

    /// The name of the place stands in log lines.
    CrossPromoOrder(std::string bindingName, std::string remoteKey)
        : bindingName(std::move(bindingName)), remoteKey(std::move(remoteKey)) {}

    /// Makes the scene's order the remote one if there is any, and leaves only what can be promoted.
    void Refresh(Apps& order, bool useAllAvailable = false);
    /// Each app once before any comes again. Null without one.
    DisplayAppEntry Draw(const Apps& order);

private:
    void ReadRemoteOrder();
    static Apps Available(const Apps& order);
    void LogError(const std::string& text) const;

    std::string bindingName, remoteKey;
    Apps remoteCrossPromoOrder;
    Apps crossPromoPool;  ///< not drawn yet
};
