/*
 * Writes the selector settings as a short log text and describes the fields by name for the
 * engine.
 */
#include "sdk/crosspromo/core/SelectorData.h"

#include "engine/core/Describe.h"
#include "engine/text/Format.h"

using engine::Format;

namespace Quorvane::CrossPromo {

// The patterns are compared by their text, and the timeout is written in any case: untouched
// settings give just "Timeout: 0, ".
std::string SelectorData::ToString() const {
    std::string text;
    if (defaultPattern != InitialDefaultPattern) text += Format("D: {0}, ", defaultPattern);
    if (payerPattern != InitialPayerPattern) text += Format("Payer: {0}, ", payerPattern);
    if (ecpmOn) text += Format("eCPM: {0}, ", ecpmThreshold);
    return text + Format("Timeout: {0}, ", timeoutMs);
}

DESCRIBE(SelectorData) {
    FIELDS(adUnit, defaultPattern, payerPatternOn, payerPattern, ecpmOn, ecpmThreshold, timeoutMs, loopPayerPattern,
           persistData, useOpenRtbInNoFill, openRtbBidFloor);
}

}  // namespace Quorvane::CrossPromo
