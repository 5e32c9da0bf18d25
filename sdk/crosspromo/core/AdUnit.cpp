/*
 * Lists the enumerators for the engine's ENUM macro, in the order of their declaration.
 */
#include "sdk/crosspromo/core/AdUnit.h"

#include "engine/core/Enums.h"

namespace Quorvane::CrossPromo {

ENUM(AdUnit, EmbeddedSquare, Banner, Interstitial, Rewarded, MoreGames, InteractiveIcon);

}  // namespace Quorvane::CrossPromo
