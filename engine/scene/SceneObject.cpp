/*
 * Implements the object tree: making objects, moving them between parents and scenes, switching
 * them on and off and finding them by name. The methods here keep parent, child and root lists in
 * step and leave component calls and the name index to SceneWork. Objects outside every scene can
 * be arranged in the same way, but their components are not woken. The shared treeChanges counter
 * tells holders of earlier search results that the tree has changed.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/scene/SceneWork.h"

namespace engine {

ObjectName& ObjectName::operator=(std::string name) {
    if (name != text) SceneWork::Rename(*owner, std::move(name));
    return *this;
}

SceneObject::SceneObject() : name(this) {}
SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Create(std::string_view name, SceneObject* parent) {
    SceneObject* object = SceneWork::NewObject(name);
    if (parent) SceneWork::HangQuietly(*object, parent);
    Scene* scene = parent ? parent->scene : Scenes::Active().Get();
    // A parent outside every scene leaves the new object outside too; only a root object gets a
    // scene made for it.
    if (!scene && !parent) scene = Scenes::Create("").Get();
    if (scene) {
        SceneWork::Enter(*scene, {object});
        SceneWork::WakeUp({object});
    }
    return object;
}

void SceneObject::SetActive(bool on) {
    if (isActiveSelf == on) return;
    isActiveSelf = on;
    // Outside every scene or below an inactive parent only the flag changes. It counts once a
    // later WakeUp passes through here.
    if (!scene || (parent && !parent->isActive)) return;
    if (on)
        SceneWork::WakeUp({this});
    else
        SceneWork::FallAsleep(*this);
}

bool SceneObject::IsBelow(const SceneObject* other) const {
    for (const SceneObject* object = this; object; object = object->parent)
        if (object == other) return true;
    return false;
}

void SceneObject::SetParent(SceneObject* newParent, Keep keep) {
    if (newParent && newParent->IsBelow(this)) {
        Log::Error(Path() + " can't hang below itself");
        return;
    }
    // Detach finds the old list through the old parent and scene, so it must run before either is
    // overwritten.
    SceneWork::Detach(*this);
    ++treeChanges;
    parent = newParent;
    Hang(newParent, keep);
    Scene* home = newParent ? newParent->scene : scene;
    if (newParent)
        newParent->children.push_back(this);
    else if (home)
        home->roots.push_back(this);
    if (home != scene) SceneWork::ChangeScene(*this, home);

    // isActive still holds the state from before the move, so going from one active parent to
    // another calls nothing.
    const bool nowActive = isActiveSelf && scene && (!parent || parent->isActive);
    if (nowActive && !isActive)
        SceneWork::WakeUp({this});
    else if (!nowActive && isActive)
        SceneWork::FallAsleep(*this);
}

SceneObject* SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children[index] : nullptr;
}

int SceneObject::Index() const {
    if (!parent && !scene) return 0;
    const auto& siblings = parent ? parent->children : scene->roots;
    return int(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetIndex(int index) {
    if (!parent && !scene) return;
    auto& siblings = parent ? parent->children : scene->roots;
    std::erase(siblings, this);
    // The object is already taken out, so of three siblings two remain here: index 9 is clamped to
    // 2 and puts it last.
    siblings.insert(siblings.begin() + std::clamp(index, 0, int(siblings.size())), this);
    Transform::CountChange();
    ++treeChanges;
}

SceneObject* SceneObject::Find(std::string_view path) const {
    const size_t slash = path.find('/');
    for (SceneObject* child : children)
        if (child->name == path.substr(0, slash)) {
            if (slash == std::string_view::npos) return child;
            // A dead end goes on to the next child of the same name: with two children A, of which
            // only the second has a B, "A/B" is still found.
            if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
        }
    return nullptr;
}

SceneObject* SceneObject::FindBelow(std::string_view wanted) const {
    for (SceneObject* child : children) {
        if (child->name == wanted) return child;
        if (SceneObject* found = child->FindBelow(wanted)) return found;
    }
    return nullptr;
}

Component* SceneObject::Add(const Type& type) {
    const size_t before = components.size();
    Component* added = SceneWork::AddQuietly(*this, type);
    const std::vector<Component*> made(components.begin() + before, components.end());
    // All are listed before the first creation call and created before the first enable call, so
    // components added together can find each other.
    if (scene)
        for (Component* component : made) SceneWork::List(*component);
    for (Component* component : made) SceneWork::Create(*component);
    for (Component* component : made) SceneWork::Enable(*component);
    return added;
}

void SceneObject::Send(std::string_view operation, const std::vector<Value>& arguments) {
    // Walks a copy, as a called operation may add components. The cast to void* gives the address
    // of the whole object, whatever its base classes.
    for (Component* component : std::vector(components))
        component->type->Call(dynamic_cast<void*>(component), operation, arguments);
}

void SceneObject::SendUp(std::string_view operation, const std::vector<Value>& arguments) {
    for (SceneObject* object = this; object; object = object->parent) object->Send(operation, arguments);
}

std::string SceneObject::Path() const {
    const std::string above = parent ? parent->Path() : scene ? scene->name : "";
    return above.empty() ? name.Text() : above + "/" + name.Text();
}

}  // namespace engine

DESCRIBE(engine::SceneObject, engine::Object) {
    OPERATIONS(SetActive);
}
