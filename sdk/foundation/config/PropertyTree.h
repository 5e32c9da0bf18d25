#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "sdk/foundation/config/NamedEntries.h"
#include "sdk/foundation/config/SmartProperty.h"

namespace Quorvane {

/// One node of a configuration, a JSON document or a patch: texts and further nodes by key, in order of insertion.
/// "a/b" leads through the child "a" wherever a path is accepted; a key that is written just so goes first.
/// Key clashes go to `Exceptions::Throw`; the tree stays as it is.
class PropertyTree {
public:
    using Property = SmartProperty<std::string>;

    static constexpr char ConfigTreeSeparatorChar = '/';

    bool HasSequentialLayout = false;  ///< an array: the keys are "0", "1", ...
    LazyEvent<> ObjectChanged;

    PropertyTree();
    virtual ~PropertyTree() = default;

    const NamedEntries<Property>& Properties() const { return content->properties; }
    const NamedEntries<PropertyTree>& PropertyTrees() const { return content->propertyTrees; }
    /// Properties and children together.
    size_t Count() const { return Properties().Count() + PropertyTrees().Count(); }

    bool ContainsKey(std::string_view path) const;
    bool ContainsPropertyKey(std::string_view path) const;
    bool ContainsPropertyTreeKey(std::string_view path) const;

    /// Null when absent.
    std::shared_ptr<PropertyTree> GetPropertyTree(std::string_view path) const;
    std::shared_ptr<Property> GetProperty(std::string_view path) const;
    /// Adds what is missing.
    std::shared_ptr<Property> GetProperty(std::string_view path, std::string defaultValue);

    /// Null when the key is taken.
    std::shared_ptr<Property> AddProperty(std::string key, std::string value);
    /// False when the key is taken.
    bool AddProperty(std::string key, std::shared_ptr<Property> property);
    std::shared_ptr<Property> AddOrUpdateProperty(std::string_view path, std::string value);
    bool RemoveProperty(std::string_view key);

    bool AddPropertyTree(std::string key, std::shared_ptr<PropertyTree> tree);
    bool RemovePropertyTree(std::string_view key);

    /// Lays a patch over this tree. It adds and replaces, never deletes; its parts may become parts of this tree.
    virtual void Update(const PropertyTree& patch);

protected:
    /// Shares its entries with another tree from now on.
    explicit PropertyTree(const PropertyTree& other);

    virtual void OnObjectChanged() { ObjectChanged.Raise(); }

private:
    struct Content {
        NamedEntries<Property> properties;
        NamedEntries<PropertyTree> propertyTrees;
    };
    struct Change {
        std::shared_ptr<Property> property;
        std::string oldValue;
    };

    void Changed() {
        if (!disableEvents) OnObjectChanged();
    }
    void MergeTree(const std::string& key, const std::shared_ptr<PropertyTree>& patch);
    void MergeProperty(const std::string& key, const std::shared_ptr<Property>& patch, std::vector<Change>& changes);

    std::shared_ptr<Content> content;
    bool disableEvents = false;  // while a patch is merged
};

}  // namespace Quorvane
