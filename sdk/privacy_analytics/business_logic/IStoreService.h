#pragma once
#include <string>

#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::BusinessLogic {

/// What the phone's store says about one purchase.
struct PurchaseReport {
    std::string productId;
    std::string baseCost;  ///< the price paid, as text: "4.99"
    bool isCompleted = false;
    bool isRestored = false;  ///< bought earlier, perhaps on another phone
    bool isSubscription = false;
};

/// Sells for real money. Nothing implements it yet: without a store no purchase is reported.
class IStoreService : public ICoreService {
public:
    engine::Event<const PurchaseReport&> PurchaseUpdated;
    engine::Event<const PurchaseReport&> SubscriptionUpdated;  ///< renewals
};

}  // namespace Quorvane::BusinessLogic
