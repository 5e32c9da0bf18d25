/*
 * Collects typed text in typedSince and moves it to typedNow at each Phase::Input, so Now stays
 * the same for the whole frame.
 */
#include "engine/input/TypedText.h"

#include <utility>

#include "engine/core/Loop.h"
#include "engine/core/Static.h"

namespace engine {

static Static<std::string> typedNow, typedSince;

static void FreezeTypedText() {
    typedNow = std::exchange(typedSince.Value(), "");
}
PHASE_HOOK(Phase::Input, FreezeTypedText);

const std::string& TypedText::Now() {
    return typedNow;
}
void TypedText::Feed(const std::string& text) {
    typedSince += text;
}

}  // namespace engine
