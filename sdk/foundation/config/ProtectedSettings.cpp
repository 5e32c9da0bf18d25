/*
 * Strips from a patch the entries that would change settings marked as protected. For concrete
 * ConfigNode classes it follows the fields and the groups of the patch side by side, going down
 * only where something protected lies below. It edits the patch alone, so it has to run before
 * PropertyTree::Update lays that patch over a tree.
 */
#include "sdk/foundation/config/ProtectedSettings.h"

#include <algorithm>

#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/config/JsonDisableRemoteChangesAttribute.h"
#include "sdk/foundation/config/JsonUtility.h"
#include "sdk/foundation/logging/Log.h"

using engine::Field;
using engine::Type;
using Quorvane::Serialization::Json::JsonUtility;
using Protected = Quorvane::Serialization::JsonSchema::JsonDisableRemoteChangesAttribute;

namespace Quorvane::Config {

/// Whether a class has such settings, at any depth. `outer`: the classes that it is a part of.
static bool HoldsProtected(const Type& type, std::vector<const Type*> outer = {}) {
    if (type.Mark<Protected>()) return true;
    // A class that contains itself ends here. False is enough, because the outer call is already
    // checking the same fields.
    if (std::ranges::count(outer, &type)) return false;
    outer.push_back(&type);
    return std::ranges::any_of(JsonUtility::GetSerializableFields(type), [&](const Field* field) {
        const Type* part = field->type->Class();
        return field->Mark<Protected>() || (part && HoldsProtected(*part, outer));
    });
}

/// "a/b" leads into the group "a".
static void RemovePaths(PropertyTree& patch, const std::string& beginning, const Type& type) {
    // Collected first, because removing entries while walking through them would invalidate the
    // iterators.
    std::vector<std::string> paths;
    const auto collect = [&](const auto& entries) {
        for (const auto& [key, entry] : entries)
            if (key.starts_with(beginning) && key.find(PropertyTree::ConfigTreeSeparatorChar) != key.npos)
                paths.push_back(key);
    };
    collect(patch.Properties());
    collect(patch.PropertyTrees());
    for (const std::string& path : paths) {
        Log::WarningFormat("A patch must not lead by '{0}' into {1}", path, type.fullName);
        if (!patch.RemoveProperty(path)) patch.RemovePropertyTree(path);
    }
}

// Merging follows a key like "a/b" into the group "a", past the check by field names, so such keys
// go first, whatever they lead to.
static void RemoveProtected(PropertyTree& patch, const Type& type) {
    RemovePaths(patch, "", type);
    for (const Field* field : JsonUtility::GetSerializableFields(type)) {
        const Type* part = field->type->Class();
        const bool isProtected = field->Mark<Protected>() || (part && part->Mark<Protected>());
        if (!isProtected && !(part && HoldsProtected(*part))) continue;
        // Both spellings are checked, since ObjectReader accepts either.
        for (const std::string& key : {field->name, field->alias}) {
            const auto* group = patch.PropertyTrees().Find(key);
            // With a protected "url" in the group "net", a patch group "net" loses just "url". A
            // plain text at "net" is removed whole, as "null" there would replace the group.
            // `part` is not null here, or the field would have been skipped above.
            if (group && !isProtected)
                RemoveProtected(**group, *part);
            else if (patch.RemoveProperty(key) || patch.RemovePropertyTree(key))
                Log::WarningFormat("A patch must not change '{0}' of {1}", key, type.fullName);
        }
    }
}

void ProtectedSettings::RemoveFrom(PropertyTree& patch) {
    for (const Type* type : engine::Types::All()) {
        if (type->isAbstract || !type->Is<ConfigNode>() || !HoldsProtected(*type)) continue;
        // The key is known only to an instance, so one is made for it; abstract classes were
        // passed over before.
        const std::string key = type->Create<ConfigNode>()->Key();
        RemovePaths(patch, key + PropertyTree::ConfigTreeSeparatorChar, *type);
        if (const auto* group = patch.PropertyTrees().Find(key))
            RemoveProtected(**group, *type);
        else
            patch.RemoveProperty(key);
    }
}

}  // namespace Quorvane::Config
