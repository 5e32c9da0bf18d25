/*
 * Reads switches and lists out of the text of remote values, keeping an absent value apart from an
 * empty one.
 */
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

#include "engine/text/Locale.h"
#include "engine/text/Trimmed.h"

namespace Quorvane::Firebase {

using SharedValues = IFirebaseRemoteConfigService::SharedValues;

std::optional<bool> ReadSwitch(const SharedValues& values, const std::string& key) {
    const std::string* text = values ? values->Find(key) : nullptr;
    if (!text) return {};
    // Blanks are not trimmed here, so " true" reads as false, as does "1".
    return engine::Upper(*text, engine::Locale::Invariant()) == "TRUE";
}

std::optional<std::vector<std::string>> ReadList(const SharedValues& values, const std::string& key) {
    const std::string* text = values ? values->Find(key) : nullptr;
    if (!text) return {};
    std::vector<std::string> pieces;
    // For "a, b," the pieces are "a", " b" and an empty one at start 5, the size, which is
    // dropped; start 6 ends the loop. Without the min, the last end would be npos and end + 1
    // would wrap to 0. An empty text gives an empty list.
    for (size_t start = 0; start <= text->size();) {
        const size_t end = std::min(text->find(',', start), text->size());
        std::string piece = engine::Trimmed(text->substr(start, end - start));
        if (!piece.empty()) pieces.push_back(std::move(piece));
        start = end + 1;
    }
    return pieces;
}

}  // namespace Quorvane::Firebase
