#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Types.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"

namespace engine {

class Component;
class Scene;
class SceneObject;
class SceneRef;
enum class Callback : uint8_t;

/// Whether a search passes over children that are switched off.
enum class Inactive { Skip, Include };

/// An object's name, as free to change as any text; changes keep the search by name up to date.
class ObjectName {
public:
    operator const std::string&() const { return text; }
    const std::string& Text() const { return text; }
    const char* c_str() const { return text.c_str(); }
    ObjectName& operator=(std::string name);
    ObjectName& operator=(const ObjectName& other) { return *this = other.text; }
    bool operator==(std::string_view other) const { return text == other; }
    friend std::string operator+(const ObjectName& a, std::string_view b) { return a.text + std::string(b); }
    friend std::string operator+(std::string_view a, const ObjectName& b) { return std::string(a) + b.text; }

private:
    friend class SceneObject;
    friend class SceneWork;
    explicit ObjectName(SceneObject* owner) : owner(owner) {}

    SceneObject* owner;
    std::string text;
};

/// A named thing in a scene with a pose, ordered children and components. Owned by its parent or its scene.
class SceneObject final : public Object, public Transform {
public:
    /// A new object at the root of the active scene, or below a parent.
    static SceneObject* Create(std::string_view name, SceneObject* parent = nullptr);

    ObjectName name;
    std::string tag;
    int layer = 0;  ///< 0..31

    /// The own flag. Takes effect inside the call, for the whole subtree in tree order.
    void SetActive(bool on);
    bool IsActiveSelf() const { return isActiveSelf; }
    /// In a scene, own flag and all parents' on.
    bool IsActive() const { return isActive; }
    /// Null for templates.
    Scene* GetScene() const { return scene; }

    SceneObject* Parent() const { return parent; }
    /// Absent parent = root of its scene. Appended as last child.
    void SetParent(SceneObject* newParent, Keep keep = Keep::World);
    /// A copy: safe to walk while children move.
    std::vector<SceneObject*> Children() const { return children; }
    int ChildCount() const { return int(children.size()); }
    /// Null when out of range.
    SceneObject* Child(int index) const;
    int Index() const;
    void SetIndex(int index);
    bool IsBelow(const SceneObject* other) const;

    /// Child by path of names; inactive ones included, as in FindBelow.
    SceneObject* Find(std::string_view path) const;
    /// First descendant of that name, depth first.
    SceneObject* FindBelow(std::string_view wanted) const;

    /// Look-ups take base classes and interfaces and find disabled components too.
    template <class T>
    T* Get() const;
    template <class T>
    std::vector<T*> GetAll() const;
    /// Own object first, then each parent, active or not.
    template <class T>
    T* Above() const;
    /// Own object first, then below it, parents before children. The object asked is always searched.
    template <class T>
    T* Below(Inactive inactive = Inactive::Skip) const;
    template <class T>
    std::vector<T*> AllBelow(Inactive inactive = Inactive::Skip) const;

    /// Adds what the type needs first. Creation and enabling run inside the call when the object is active.
    template <class T>
    T* Add();
    Component* Add(const Type& type);
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    const std::vector<Component*>& Components() const { return components; }

    /// Calls a described operation on every component that has it; none is no error.
    void Send(std::string_view operation, const std::vector<Value>& arguments = {});
    void SendUp(std::string_view operation, const std::vector<Value>& arguments = {});
    /// For subsystems: runs `call` for each own component that implements the callback.
    template <class Call>
    void Tell(Callback callback, Call call);

    /// Names from the root down, as in Level07/Ramp/Motor.
    std::string Path() const;
    /// Grows whenever an object or component is made, moved to another parent, renamed or destroyed:
    /// what was found by path or class before may be another one now.
    static uint64_t TreeChanges() { return treeChanges; }
    std::string Describe() const override { return Path(); }

private:
    friend class Scene;
    friend class SceneWork;

    SceneObject();
    ~SceneObject() override;

    Scene* scene = nullptr;
    SceneObject* parent = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    bool isActiveSelf = true;
    bool isActive = false;
    bool isDestroyed = false;

    static inline uint64_t treeChanges = 0;
};

template <class T>
T* SceneObject::Get() const {
    for (Component* component : components)
        if (T* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> all;
    for (Component* component : components)
        if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
    return all;
}

template <class T>
T* SceneObject::Above() const {
    for (const SceneObject* object = this; object; object = object->parent)
        if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template <class T>
T* SceneObject::Below(Inactive inactive) const {
    if (T* found = Get<T>()) return found;
    for (const SceneObject* child : children)
        if (inactive == Inactive::Include || child->isActiveSelf)
            if (T* found = child->Below<T>(inactive)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::AllBelow(Inactive inactive) const {
    std::vector<T*> all = GetAll<T>();
    for (const SceneObject* child : children)
        if (inactive == Inactive::Include || child->isActiveSelf) {
            const std::vector<T*> below = child->AllBelow<T>(inactive);
            all.insert(all.end(), below.begin(), below.end());
        }
    return all;
}

/// The new object, or its component when a component is given. A copy of a hidden original is hidden and not created.
/// Without a parent it is a root of the active scene. The root's name gets "(Clone)".
SceneObject* Copy(SceneObject* original, SceneObject* parent = nullptr, Keep keep = Keep::Local);
SceneObject* CopyAt(SceneObject* original, const Vector3& position, const Quaternion& rotation = {},
                    SceneObject* parent = nullptr);
Component* Copy(Component* original, SceneObject* parent = nullptr, Keep keep = Keep::Local);
Component* CopyAt(Component* original, const Vector3& position, const Quaternion& rotation = {},
                  SceneObject* parent = nullptr);
template <class T>
requires std::is_base_of_v<Component, T> T* Copy(T* original, SceneObject* parent = nullptr, Keep keep = Keep::Local) {
    return static_cast<T*>(Copy(static_cast<Component*>(original), parent, keep));
}
template <class T>
requires std::is_base_of_v<Component, T> T* CopyAt(T* original, const Vector3& position,
                                                   const Quaternion& rotation = {}, SceneObject* parent = nullptr) {
    return static_cast<T*>(CopyAt(static_cast<Component*>(original), position, rotation, parent));
}
template <class T>
auto Copy(const Ref<T>& original, SceneObject* parent = nullptr, Keep keep = Keep::Local) {
    return Copy(original.Get(), parent, keep);
}
template <class T>
auto CopyAt(const Ref<T>& original, const Vector3& position, const Quaternion& rotation = {},
            SceneObject* parent = nullptr) {
    return CopyAt(original.Get(), position, rotation, parent);
}

/// Marks an object, component or asset; it lives on in every respect until the end of the frame.
void Destroy(Object* doomed);
/// In game time.
void DestroyAfter(Object* doomed, double seconds);

/// The first active object of that name in the open scenes.
SceneObject* FindObject(std::string_view name);

}  // namespace engine
