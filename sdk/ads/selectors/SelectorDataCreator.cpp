/*
 * Fills a fresh SelectorData with fixed fallback rules: the payer pattern and the eCPM rule are
 * both off, so their pattern and threshold are only preset, and the timeout is 45000 ms.
 */
#include "sdk/ads/selectors/SelectorDataCreator.h"

namespace Quorvane::Advertisements::Selectors {

CrossPromo::SelectorData SelectorDataCreator::CreateDefaultSelector() {
    CrossPromo::SelectorData data;
    data.defaultPattern = "m";
    data.payerPatternOn = false;
    data.payerPattern = "cmm";
    data.loopPayerPattern = false;
    data.ecpmOn = false;
    data.ecpmThreshold = 0.01f;
    data.timeoutMs = DefaultTimeout;
    data.persistData = true;
    data.useOpenRtbInNoFill = true;
    data.openRtbBidFloor = 0;
    return data;
}

}  // namespace Quorvane::Advertisements::Selectors
