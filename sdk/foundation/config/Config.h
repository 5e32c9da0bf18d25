#pragma once
#include <map>
#include <unordered_map>

#include "sdk/foundation/config/PropertyTree.h"
#include "sdk/foundation/config/ReflectionUtility.h"

namespace Quorvane::Config {

/// The one configuration of the app. It hands out its groups as settings objects, the same object for each group,
/// and writes patches into those that somebody holds. Main thread only.
class Config : public PropertyTree {
public:
    Config() = default;
    /// Shares its entries with the tree.
    explicit Config(const PropertyTree& tree) : PropertyTree(tree) {}

    /// The settings object of a group: never null for a class that can be made. Without data, or with data that cannot
    /// be read, it has its constructor's values.
    template <class T>
    std::shared_ptr<T> GetConfigNode(std::string_view key) {
        return GetDeserializedPropertyTree<T>(key);
    }
    /// For classes that derive JsonConfigNode; null for others.
    template <class T>
    std::shared_ptr<T> GetConfigNode() {
        const std::string key = GetConfigNodeKey<T>();
        return key.empty() ? nullptr : GetDeserializedPropertyTree<T>(key);
    }
    template <class T>
    std::shared_ptr<T> GetDeserializedPropertyTree(std::string_view key) {
        return GetDeserializedPropertyTree(engine::Types::Of<T>(), key).template As<T>();
    }
    Utility::MadeObject GetDeserializedPropertyTree(const engine::Type& type, std::string_view key);

    /// The object of a tree, made once.
    template <class T>
    std::shared_ptr<T> DeserializePropertyTree(const std::shared_ptr<PropertyTree>& tree) {
        return DeserializePropertyTree(tree, engine::Types::Of<T>()).template As<T>();
    }
    Utility::MadeObject DeserializePropertyTree(const std::shared_ptr<PropertyTree>& tree, const engine::Type& type);

    // Older forms: a tree was called container once.
    template <class T>
    std::shared_ptr<T> GetDeserializedContainer(std::string_view key) {
        return GetDeserializedPropertyTree<T>(key);
    }
    Utility::MadeObject GetDeserializedContainer(const engine::Type& type, std::string_view key) {
        return GetDeserializedPropertyTree(type, key);
    }
    template <class T>
    std::shared_ptr<T> DeserializeContainer(const std::shared_ptr<PropertyTree>& tree) {
        return DeserializePropertyTree<T>(tree);
    }
    Utility::MadeObject DeserializeContainer(const std::shared_ptr<PropertyTree>& tree, const engine::Type& type) {
        return DeserializePropertyTree(tree, type);
    }

    /// Empty, after an error line, for a class that has no key of its own.
    static std::string GetConfigNodeKey(const engine::Type& type);
    template <class T>
    static std::string GetConfigNodeKey() {
        return GetConfigNodeKey(engine::Types::Of<T>());
    }

    /// Lays a patch over the configuration and refreshes the settings objects that it touches.
    void Update(const PropertyTree& patch) override;
    /// Takes the entries out that a tree names: a text stands for the whole entry of its key. Settings objects get back
    /// what their classes have without them.
    void Remove(const PropertyTree& entries);

    /// Forgets the objects made from its trees; their holders keep them.
    void ClearWeakReferences() { deserializedObjectsReferences.clear(); }

protected:
    void OnObjectChanged() override;

private:
    struct Reference {
        std::weak_ptr<const PropertyTree> tree;  // another tree may come to lie where a dead one lay
        Utility::MadeObject made;
    };

    Utility::MadeObject Default(const engine::Type& type, std::string_view key);
    const Utility::MadeObject* FindObjectOf(const PropertyTree& tree) const;

    std::unordered_map<const PropertyTree*, Reference> deserializedObjectsReferences;
    std::map<std::string, Utility::MadeObject, std::less<>> defaultObjectsReferences;
};

}  // namespace Quorvane::Config
