/*
 * Stores texts and child nodes under keys, follows paths through the children and merges patches.
 * Adding, updating and removing change the content first and then raise the change event of the
 * node they were called on. A patch is merged with that event held back, so that the node reports
 * once at the end. The content may be shared by several nodes, while event handlers and the flag
 * that holds events back belong to the single node.
 */
#include "sdk/foundation/config/PropertyTree.h"

#include <stdexcept>

#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane {

namespace {
/// The text before the first separator and the rest; the first one is empty in a key without separator.
struct Path {
    // Both are views into the path that was passed in and must not outlive it. "a/b/c" gives "a"
    // and "b/c".
    std::string_view first, rest;

    explicit Path(std::string_view path) {
        const size_t at = path.find(PropertyTree::ConfigTreeSeparatorChar);
        if (at == std::string_view::npos) return;
        isPath = true;
        first = path.substr(0, at);
        rest = path.substr(at + 1);
    }
    explicit operator bool() const { return isPath; }

private:
    // Kept apart from `first`, since "/b" is a path too although its first part is empty.
    bool isPath = false;
};

// Callers still return a failure after this, so a clash leaves the tree unchanged even if Throw
// comes back.
void ReportTakenKey(std::string_view kind, std::string_view key, std::string_view advice) {
    Exceptions::Throw(std::invalid_argument("A " + std::string(kind) + " with the same key '" + std::string(key) +
                                            "' already exists in the property tree." + std::string(advice)));
}
}  // namespace

PropertyTree::PropertyTree() : content(std::make_shared<Content>()) {}
// Only the pointer to the content is copied: an entry added through one node is seen through the
// other. Handlers of ObjectChanged are not taken over.
PropertyTree::PropertyTree(const PropertyTree& other)
    : HasSequentialLayout(other.HasSequentialLayout), content(other.content) {}

bool PropertyTree::ContainsKey(std::string_view path) const {
    return ContainsPropertyKey(path) || ContainsPropertyTreeKey(path);
}

bool PropertyTree::ContainsPropertyKey(std::string_view path) const {
    const Path parts(path);
    if (!parts) return Properties().Contains(path);
    const auto child = GetPropertyTree(parts.first);
    return child && child->ContainsPropertyKey(parts.rest);
}

bool PropertyTree::ContainsPropertyTreeKey(std::string_view path) const {
    if (PropertyTrees().IsEmpty()) return false;
    const Path parts(path);
    if (!parts) return PropertyTrees().Contains(path);
    const auto child = GetPropertyTree(parts.first);
    return child && child->ContainsPropertyTreeKey(parts.rest);
}

// Tries the path as one key, then step by step: for "a/b/c" the child "a" is asked for "b/c". A
// missing leading part is logged, a missing last one just gives null.
std::shared_ptr<PropertyTree> PropertyTree::GetPropertyTree(std::string_view path) const {
    if (const auto* found = PropertyTrees().Find(path)) return *found;
    const Path parts(path);
    if (!parts) return nullptr;
    if (const auto child = GetPropertyTree(parts.first)) return child->GetPropertyTree(parts.rest);
    Log::Warning("Requested path " + std::string(path) + " cannot be resolved in property tree ");
    return nullptr;
}

// The parts before the last name children; the last is looked up among the texts of the node
// reached.
std::shared_ptr<PropertyTree::Property> PropertyTree::GetProperty(std::string_view path) const {
    if (const auto* found = Properties().Find(path)) return *found;
    const Path parts(path);
    const auto child = parts ? GetPropertyTree(parts.first) : nullptr;
    return child ? child->GetProperty(parts.rest) : nullptr;
}

std::shared_ptr<PropertyTree::Property> PropertyTree::GetProperty(std::string_view path, std::string defaultValue) {
    if (const auto* found = Properties().Find(path)) return *found;
    const Path parts(path);
    if (!parts) return AddProperty(std::string(path), std::move(defaultValue));
    auto child = GetPropertyTree(parts.first);
    if (!child) {
        // Makes the groups on the way one level at a time: "a/b/c" in an empty tree adds "a" here,
        // then "a" adds "b", and "b" adds the text "c".
        child = std::make_shared<PropertyTree>();
        AddPropertyTree(std::string(parts.first), child);
    }
    return child->GetProperty(parts.rest, std::move(defaultValue));
}

// Hands out the stored object itself, so a caller that keeps it sees later updates.
std::shared_ptr<PropertyTree::Property> PropertyTree::AddProperty(std::string key, std::string value) {
    auto property = std::make_shared<Property>(std::move(value));
    return AddProperty(std::move(key), property) ? property : nullptr;
}

bool PropertyTree::AddProperty(std::string key, std::shared_ptr<Property> property) {
    if (ContainsPropertyTreeKey(key) || Properties().Contains(key)) {
        ReportTakenKey("property", key, " Consider using AddOrUpdateProperty method if you want different behaviour.");
        return false;
    }
    content->properties.Add(std::move(key), std::move(property));
    Changed();
    return true;
}

// A missing path is stored whole as one key of this node, without making groups. GetProperty finds
// it again because it tries the whole path first. The result is null if a child already stands
// there.
std::shared_ptr<PropertyTree::Property> PropertyTree::AddOrUpdateProperty(std::string_view path, std::string value) {
    auto property = GetProperty(path);
    if (!property) return AddProperty(std::string(path), std::move(value));
    property->SetValue(std::move(value));
    Changed();
    return property;
}

// Takes the key literally, not as a path, and raises the event only if something was removed.
bool PropertyTree::RemoveProperty(std::string_view key) {
    const bool isRemoved = content->properties.Remove(key);
    if (isRemoved) Changed();
    return isRemoved;
}

bool PropertyTree::AddPropertyTree(std::string key, std::shared_ptr<PropertyTree> tree) {
    if (ContainsPropertyKey(key) || PropertyTrees().Contains(key)) {
        ReportTakenKey("property tree", key, "");
        return false;
    }
    content->propertyTrees.Add(std::move(key), std::move(tree));
    Changed();
    return true;
}

bool PropertyTree::RemovePropertyTree(std::string_view key) {
    const bool isRemoved = content->propertyTrees.Remove(key);
    if (isRemoved) Changed();
    return isRemoved;
}

void PropertyTree::Update(const PropertyTree& patch) {
    std::vector<Change> changes;
    {
        // The destructor lifts the silence even if merging throws; otherwise the node would stay
        // mute.
        struct Silence {
            bool& isOn;
            explicit Silence(bool& isOn) : isOn(isOn) { isOn = true; }
            ~Silence() { isOn = false; }
        } silence(disableEvents);
        // A child that exists already runs its own Update here and reports before the texts of
        // this node are merged.
        for (const auto& [key, tree] : patch.PropertyTrees()) MergeTree(key, tree);
        for (const auto& [key, property] : patch.Properties()) MergeProperty(key, property, changes);
    }
    // Sent after the merge and outside the silent block, so handlers see the new texts of this
    // node, and changes they make raise events again.
    for (const Change& change : changes) change.property->SendUpdateEvent(change.oldValue);
    OnObjectChanged();
}

// A group replaces a text of the same key, which must go first or AddPropertyTree would refuse the
// key. A new group is the patch's own node, not a copy, so patch and tree share it afterwards.
void PropertyTree::MergeTree(const std::string& key, const std::shared_ptr<PropertyTree>& patch) {
    if (const auto own = GetPropertyTree(key)) return own->Update(*patch);
    if (ContainsPropertyKey(key)) RemoveProperty(key);
    AddPropertyTree(key, patch);
}

void PropertyTree::MergeProperty(const std::string& key, const std::shared_ptr<Property>& patch,
                                 std::vector<Change>& changes) {
    // Only "null" may replace a group: over {"a": {"b": "1"}} a patch with "a": "null" leaves the
    // text "null" at "a", while "a": "5" is logged and the group stays.
    if (ContainsPropertyTreeKey(key)) {
        if (patch->Value() != "null")
            return Log::Warning(
                "The change from PropertyTree to Property is not supported for values other than 'null'!");
        RemovePropertyTree(key);
        AddProperty(key, patch);
    } else if (const auto own = GetProperty(key)) {
        // Copied before Update overwrites it, since the event sent later needs the old text.
        const std::string oldValue = own->Value();
        if (own->Update(patch->Value())) changes.push_back({own, oldValue});
    } else {
        AddProperty(key, patch);
    }
}

}  // namespace Quorvane
