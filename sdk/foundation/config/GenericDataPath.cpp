#include "sdk/foundation/config/GenericDataPath.h"

namespace Quorvane::Serialization::Json {

using Tree = std::shared_ptr<PropertyTree>;

/// `step` gives the child of a name, or null.
template <class Step>
static Tree Walk(Tree tree, std::string_view path, Step step) {
    while (tree) {
        const size_t end = path.find(PropertyTree::ConfigTreeSeparatorChar);
        tree = step(*tree, path.substr(0, end));
        if (end == std::string_view::npos) break;
        path.remove_prefix(end + 1);
    }
    return tree;
}

Tree GenericDataPath::Find(Tree tree, std::string_view path) {
    return Walk(std::move(tree), path,
                [](PropertyTree& parent, std::string_view key) { return parent.GetPropertyTree(key); });
}

Tree GenericDataPath::AddPathContainers(Tree tree, std::string_view path) {
    return Walk(std::move(tree), path, [](PropertyTree& parent, std::string_view key) {
        auto child = parent.GetPropertyTree(key);
        if (child) return child;
        child = std::make_shared<PropertyTree>();
        return parent.AddPropertyTree(std::string(key), child) ? child : nullptr;
    });
}

}  // namespace Quorvane::Serialization::Json
