#pragma once
#include <string>
#include <vector>

#include "game/services/promotion/DisplayAppCrossPromoInfo.h"

/// Which of the maker's apps one kind of ads in the world promotes when it has no ad: in what order they were wished
/// for, and the draw among them. It outlives the scenes.
class CrossPromoOrder {
public:
    using Apps = std::vector<DisplayAppEnumType>;

    /// The binding's name stands in log lines.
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
