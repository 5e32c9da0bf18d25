#pragma once
#include <memory>
#include <string>

#include "engine/core/Types.h"
#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Config {

/// Writes patches into objects that somebody holds. Only fields that settings are made of can be reached.
class LiveUpdate {
public:
    static void UpdateContents(engine::Instance object, const PropertyTree& patch);
    /// Gives the fields of entries that are gone what a newly made object has there. `isLast`: no patch follows, so the
    /// holders hear of it now.
    static void ResetContents(engine::Instance object, engine::Instance anew, const PropertyTree& gone, bool isLast);

private:
    using Tree = std::shared_ptr<PropertyTree>;
    using Property = std::shared_ptr<PropertyTree::Property>;

    static void UpdateValue(const engine::ValueType& type, void* value, const Tree& patch);
    static void UpdateValue(const engine::ValueType& type, void* value, const Property& patch);
    static void UpdateContentsOfArray(const engine::ValueType& type, void* list, const PropertyTree& patch);
    static void UpdateContentsOfDictionary(const engine::ValueType& type, void* map, const PropertyTree& patch);
    static const engine::Field* FindField(const engine::Type& type, const std::string& key);
};

}  // namespace Quorvane::Config
