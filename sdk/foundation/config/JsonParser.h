#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "sdk/foundation/config/InvalidJsonFormatException.h"
#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Serialization::Json {

/// Between JSON text and trees. Reading accepts unquoted words, needless commas and missing ones between members.
class JsonParser {
public:
    /// An object or array; a blank text gives an empty tree. Throws InvalidJsonFormatException.
    static std::shared_ptr<PropertyTree> ParseJsonToPropertyTree(std::string_view json);
    /// From a position on: just behind an opening bracket the rest of that object or array. `end` is the place of its
    /// closing bracket, else `start`.
    static std::shared_ptr<PropertyTree> ParseJsonToPropertyTree(std::string_view json, size_t start, size_t& end);

    /// Compact. In an array all texts and numbers stand before the objects.
    static std::string GetJsonFromPropertyTree(const PropertyTree& tree);
};

}  // namespace Quorvane::Serialization::Json
