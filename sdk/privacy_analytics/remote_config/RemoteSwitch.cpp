#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

#include "engine/text/Locale.h"

namespace Quorvane::Firebase {

using SharedValues = IFirebaseRemoteConfigService::SharedValues;

std::optional<bool> ReadSwitch(const SharedValues& values, const std::string& key) {
    const std::string* text = values ? values->Find(key) : nullptr;
    if (!text) return {};
    return engine::Upper(*text, engine::Locale::Invariant()) == "TRUE";
}

std::optional<std::vector<std::string>> ReadList(const SharedValues& values, const std::string& key) {
    const std::string* text = values ? values->Find(key) : nullptr;
    if (!text) return {};
    constexpr const char* blanks = " \t\r\n\v\f";
    std::vector<std::string> pieces;
    for (size_t start = 0; start <= text->size();) {
        const size_t end = std::min(text->find(',', start), text->size());
        const std::string piece = text->substr(start, end - start);
        const size_t first = piece.find_first_not_of(blanks), last = piece.find_last_not_of(blanks);
        if (first != std::string::npos) pieces.push_back(piece.substr(first, last + 1 - first));
        start = end + 1;
    }
    return pieces;
}

}  // namespace Quorvane::Firebase
