/*
 * Ends objects, components and assets in two steps: Destroy merely marks, and the Destruction
 * phase takes down what is marked. TakeDown gathers the doomed with all that hangs below them in
 * an Ending, runs their last calls, unlinks them from index and trees and then deletes them. The
 * isDestroyed flag ties these steps together: it keeps a thing from being taken twice and tells
 * the clean-up what to remove. Kept assets are owned here, by address, until they are destroyed or
 * the services restart.
 */
#include <unordered_set>

#include "engine/core/Asset.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneIndex.h"
#include "engine/scene/SceneWork.h"

namespace engine {

namespace {
std::vector<Ref<Object>> marked;

std::unordered_map<const Object*, std::unique_ptr<Asset>>& KeptAssets() {
    // Allocated once and not deleted, so the map outlives every static object that may still use
    // it while the program ends.
    static auto* assets = new std::unordered_map<const Object*, std::unique_ptr<Asset>>;
    return *assets;
}

void DropMarksAndAssets() {
    marked.clear();
    // The map is emptied before the assets die at the end of this function, so a destructor that
    // reaches KeptAssets finds a valid, empty map.
    const auto dropped = std::exchange(KeptAssets(), {});
}
RESTART_HOOK(RestartStage::Services, DropMarksAndAssets);
}  // namespace

void Destroy(Object* doomed) {
    if (doomed) marked.push_back(doomed);
}

void KeepAsset(std::unique_ptr<Asset> asset) {
    // The address is read first, because the moved pointer no longer has it.
    const Object* key = asset.get();
    KeptAssets()[key] = std::move(asset);
}

std::string Asset::Describe() const {
    return GetType().name + " " + name;
}

/// Things that end together: all their calls run before the first of them is deleted.
class SceneWork::Ending {
public:
    // A null pointer fails all three casts and is ignored.
    void Take(Object* thing) {
        if (auto* object = dynamic_cast<SceneObject*>(thing))
            TakeObject(*object);
        else if (auto* component = dynamic_cast<Component*>(thing))
            TakeComponent(*component);
        else if (auto* asset = dynamic_cast<Asset*>(thing))
            assets.push_back(asset);
    }

    /// What the calls mark or hang below joins, until nothing new is found.
    void TellAll() {
        // Works in rounds: everyone in a round is disabled before the first OnDestroy of that
        // round runs. If three components start and one of their calls marks an object with one
        // more, the next round covers index 3 alone.
        for (size_t done = 0; done < components.size();) {
            const size_t end = components.size();
            for (size_t i = done; i < end; ++i) Disable(*components[i]);
            for (size_t i = done; i < end; ++i) TellLast(*components[i]);
            done = end;
            for (const Ref<Object>& thing : std::exchange(marked, {})) Take(thing);
            // Walks a copy, since TakeObject may append to the list. Going over known objects
            // again finds children and components that were added during the calls.
            for (SceneObject* object : std::vector(objects)) TakeObject(*object);
        }
    }

    void DeleteAll() {
        // Index and trees come first: their clean-up reads isDestroyed, type and host, which needs
        // the things still alive.
        TakeFromIndex();
        TakeFromTrees();
        for (Component* component : components) delete component;
        for (SceneObject* object : objects) delete object;
        for (const Ref<Asset>& asset : assets) KeptAssets().erase(asset.Get());
        ++SceneObject::treeChanges;
    }

private:
    static bool IsGone(const SceneObject* object) { return object->isDestroyed; }
    static bool IsEnded(const Component* component) { return component->isDestroyed; }

    void TakeComponent(Component& component) {
        if (!std::exchange(component.isDestroyed, true)) components.push_back(&component);
    }

    void TakeObject(SceneObject& object) {
        // An object that is already listed isn't listed again, which would delete it twice, but
        // its components and children are still visited, as TellAll relies on.
        if (!std::exchange(object.isDestroyed, true)) objects.push_back(&object);
        for (Component* component : object.components) TakeComponent(*component);
        for (SceneObject* child : object.children) TakeObject(*child);
    }

    static void TellLast(Component& component) {
        if (component.isCreated && component.type->Overrides(Callback::OnDestroy))
            Guard(component, Callback::OnDestroy, [](Component& c) { c.OnDestroy(); });
        if (component.hasRoutines || component.hasCalls) RoutineRunner::Forget(component);
    }

    void TakeFromIndex() {
        SceneIndex& index = SceneIndex::Get();
        // Classes are gathered first, so each member list is swept once, however many of its
        // components end.
        std::unordered_set<const Type*> types;
        for (Component* component : components)
            if (component->isListed) types.insert(component->type);
        for (const Type* type : types) std::erase_if(index.ClassOf(*type).members, IsEnded);
        for (auto* list : {&index.steps, &index.updates, &index.lateCalls, &index.waitingForStart})
            std::erase_if(*list, IsEnded);

        std::unordered_set<std::string> names;
        for (SceneObject* object : objects)
            if (object->scene) names.insert(object->name);
        index.CleanNames(names, IsGone);
    }

    void TakeFromTrees() {
        // Just the lists that survive need cleaning. When a tree of ten objects ends, nine have a
        // doomed parent whose list goes with it, and one sibling list is swept.
        std::unordered_set<std::vector<SceneObject*>*> families;
        for (SceneObject* object : objects) {
            if (object->parent && !object->parent->isDestroyed)
                families.insert(&object->parent->children);
            else if (!object->parent && object->scene)
                families.insert(&object->scene->roots);
        }
        for (auto* family : families) std::erase_if(*family, IsGone);
        for (Component* component : components)
            if (!component->host->isDestroyed) std::erase(component->host->components, component);
    }

    std::vector<SceneObject*> objects;
    std::vector<Component*> components;
    std::vector<Ref<Asset>> assets;
};

void SceneWork::TakeDown(const std::vector<Object*>& doomed) {
    // Setting older marks aside leaves the list to those that the last calls make, which TellAll
    // takes into this same ending. The older ones return to the front afterwards.
    std::vector<Ref<Object>> others = std::exchange(marked, {});  // their time comes at the end of the frame
    Ending ending;
    for (Object* thing : doomed) ending.Take(thing);
    ending.TellAll();
    ending.DeleteAll();
    marked.insert(marked.begin(), others.begin(), others.end());
}

void SceneWork::RunDestruction() {
    if (marked.empty()) return;
    std::vector<Object*> doomed;
    for (const Ref<Object>& thing : std::exchange(marked, {})) doomed.push_back(thing);
    TakeDown(doomed);
}

PHASE_HOOK(Phase::Destruction, SceneWork::RunDestruction);

}  // namespace engine
