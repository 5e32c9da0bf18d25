#pragma once
#include <string>
#include <vector>

/// Marks of fields for which editing tools offer values that stand elsewhere in the configuration.
namespace Quorvane::Config {

/// The values of one field of a group.
struct ConfigValueSelectorAttribute {
    std::string Path, FieldName;
};
/// The same in the groups within, or only in the innermost ones.
struct ConfigNestedValueSelectorAttribute {
    std::string Path, FieldName;
    bool OnlyLeaves = false;
};
/// Gathered from several groups.
struct ConfigsMultipleValueSelectorAttribute {
    std::vector<std::string> Paths, FieldNames;
};

}  // namespace Quorvane::Config
