#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Config {

/// The permanent patch on the device: its text, its counter-patch, and two keys that say which patch it is and to which
/// packed configuration it belongs.
class StoredPatch {
public:
    static bool Exists();
    /// Whether it is there and belongs to the configuration of this build.
    static bool IsInForce();
    static bool IsSameAs(std::string_view patchText);
    /// What to apply after a server's answer: an empty one takes back the patch that it sent before.
    static std::string Successor(const std::string& answer) { return answer.empty() && IsInForce() ? "{}" : answer; }

    /// Both throw when the file is missing or no JSON.
    static std::shared_ptr<PropertyTree> ReadPatch();
    static std::shared_ptr<PropertyTree> ReadCounterPatch();

    /// All or nothing; a failure is logged.
    static void Save(std::string_view patchText, const PropertyTree& counterPatch);
    /// Another build: the text stays, but counts no more.
    static void Disown();
    static void Delete();
};

}  // namespace Quorvane::Config
