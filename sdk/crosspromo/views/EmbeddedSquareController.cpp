/*
 * Makes an embedded square from the next ready element in the queue of a placement. The ad gets
 * the local address of the video and its own copy of the ad info.
 */
#include "sdk/crosspromo/views/EmbeddedSquareController.h"

#include "sdk/crosspromo/core/DisplayedAdInfo.h"
#include "sdk/crosspromo/views/EmbeddedSquare.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo {

std::shared_ptr<IAd> EmbeddedSquareController::GetAdForPlacement(const std::string& placement) {
    const auto queue = IsAvailable() ? FindQueue(placement) : nullptr;
    const auto adData = queue ? queue->GetNextReadyQueueElement(false, true) : nullptr;
    // Covers an unavailable unit, an unknown placement and a queue with nothing ready.
    if (!adData) return nullptr;
    // The index counts from zero: index 0 of 3 contents is logged as 1 out of 3.
    Log::InfoFormat("[CP] Created embedded square ad with content at index {0} out of {1}.", adData->ContentIndex + 1,
                    adData->contents.size());
    return std::make_shared<EmbeddedSquare>(adData->CurrentContent()->VideoAsset()->LocalUri, true,
                                            DisplayedAdInfo::FromAdData(adData, placement).Copy());
}

}  // namespace Quorvane::CrossPromo
