#include "engine/scene/SceneWork.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/Asset.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/scene/RoutineRunner.h"

namespace engine {

namespace {

/// Who gets the calls of each frame, in order of creation. Entries leave only when their component is deleted.
struct CallLists {
    std::vector<Component*> steps, updates, lateCalls;
    std::vector<Component*> waitingForStart;
};
CallLists lists;

std::unordered_map<const Type*, std::unique_ptr<detail::LivingClass>> classes;
std::vector<detail::LivingClass*> classesInOrder;
std::unordered_map<std::string, std::vector<SceneObject*>> objectsByName;
std::vector<Ref<Object>> doomed;

constexpr uint64_t Bit(Callback callback) { return uint64_t(1) << int(callback); }
constexpr uint64_t FrameCallbacks =
    Bit(Callback::OnStart) | Bit(Callback::OnPhysicsStep) | Bit(Callback::OnUpdate) | Bit(Callback::OnLateUpdate);

/// Runs one callback; a failure is logged with its place and the next one runs.
template <class Call>
void Guard(Component& component, const char* callback, Call call) {
    try {
        call(component);
    } catch (...) {
        Log::Failure(component.Describe() + "." + callback);
    }
}

void RemoveFromIndex(SceneObject& object, const std::string& name) {
    const auto entry = objectsByName.find(name);
    if (entry == objectsByName.end()) return;
    std::erase(entry->second, &object);
    if (entry->second.empty()) objectsByName.erase(entry);
}

}  // namespace

const std::vector<detail::LivingClass*>& detail::LivingClasses() { return classesInOrder; }

bool detail::IsSearched(const Component& component, Inactive inactive) {
    return inactive == Inactive::Include || component.Host()->IsActive();
}

void detail::SortByCreation(std::vector<Component*>& components) {
    std::ranges::sort(components, {}, &Component::Id);
}

SceneObject* FindObject(std::string_view name) {
    const auto entry = objectsByName.find(std::string(name));
    if (entry == objectsByName.end()) return nullptr;
    SceneObject* first = nullptr;
    for (SceneObject* object : entry->second)
        if (object->IsActive() && (!first || object->Id() < first->Id())) first = object;
    return first;
}

// Building

SceneObject* SceneWork::NewObject(std::string_view name) {
    auto* object = new SceneObject;
    object->name.text = name;
    return object;
}

Component* SceneWork::AddQuietly(SceneObject& object, const Type& type) {
    for (const Type* needed : type.needs) {
        const bool isThere = std::ranges::any_of(object.components, [&](Component* c) { return c->type->Is(*needed); });
        if (!isThere) AddQuietly(object, *needed);
    }
    return AddAlone(object, type);
}

Component* SceneWork::AddAlone(SceneObject& object, const Type& type) {
    Object* made = type.NewObject();
    auto* component = dynamic_cast<Component*>(made);
    if (!component) {
        delete made;
        Log::Error(object.Path() + ": " + type.fullName + " is no component that can be made");
        return nullptr;
    }
    component->host = &object;
    component->type = &type;
    object.components.push_back(component);
    return component;
}

void SceneWork::HangQuietly(SceneObject& child, SceneObject& parent) {
    child.parent = &parent;
    parent.children.push_back(&child);
    child.Hang(&parent, Keep::Local);
}

void SceneWork::Delete(SceneObject* unborn) {
    for (SceneObject* child : unborn->children) Delete(child);
    for (Component* component : unborn->components) delete component;
    delete unborn;
}

// Entering a scene

void SceneWork::List(Component& component) {
    if (component.isListed) return;
    component.isListed = true;
    auto& entry = classes[component.type];
    if (!entry) {
        entry.reset(new detail::LivingClass{component.type, {}});
        classesInOrder.push_back(entry.get());
    }
    entry->members.push_back(&component);
    if (component.type->Overrides(Callback::OnPhysicsStep)) lists.steps.push_back(&component);
    if (component.type->Overrides(Callback::OnUpdate)) lists.updates.push_back(&component);
    if (component.type->Overrides(Callback::OnLateUpdate)) lists.lateCalls.push_back(&component);
}

void SceneWork::ChangeScene(SceneObject& object, Scene* scene) {
    if (!object.scene) objectsByName[object.name.text].push_back(&object);
    object.scene = scene;
    for (Component* component : object.components) List(*component);
    for (SceneObject* child : object.children) ChangeScene(*child, scene);
}

void SceneWork::Enter(Scene& scene, const std::vector<SceneObject*>& roots) {
    for (SceneObject* root : roots) {
        if (!root->parent) scene.roots.push_back(root);
        ChangeScene(*root, &scene);
    }
}

void SceneWork::Rename(SceneObject& object, std::string name) {
    if (object.scene) {
        RemoveFromIndex(object, object.name.text);
        objectsByName[name].push_back(&object);
    }
    object.name.text = std::move(name);
}

// Waking up and falling asleep

void SceneWork::SpreadActivity(SceneObject& object, bool aboveIsActive) {
    object.isActive = aboveIsActive && object.isActiveSelf && object.scene;
    for (SceneObject* child : object.children) SpreadActivity(*child, object.isActive);
}

void SceneWork::Collect(SceneObject& object, std::vector<Component*>& found) {
    found.insert(found.end(), object.components.begin(), object.components.end());
    for (SceneObject* child : object.children) Collect(*child, found);
}

void SceneWork::Create(Component& component) {
    if (component.isCreated || !component.host->isActive) return;
    component.isCreated = true;
    if (component.type->Overrides(Callback::OnCreate))
        Guard(component, "OnCreate", [](Component& c) { c.OnCreate(); });
}

void SceneWork::Enable(Component& component) {
    if (component.isOn || !component.isCreated || !component.isEnabled || !component.host->isActive) return;
    if (component.isDestroyed) return;
    component.isOn = true;
    if (component.isStarted)
        component.getsFrames = true;
    else if (component.type->callbacks & FrameCallbacks)
        lists.waitingForStart.push_back(&component);
    if (component.type->Overrides(Callback::OnEnable))
        Guard(component, "OnEnable", [](Component& c) { c.OnEnable(); });
}

void SceneWork::Disable(Component& component) {
    if (!component.isOn) return;
    component.isOn = component.getsFrames = false;
    if (component.type->Overrides(Callback::OnDisable))
        Guard(component, "OnDisable", [](Component& c) { c.OnDisable(); });
}

void SceneWork::WakeUp(const std::vector<SceneObject*>& roots) {
    std::vector<Component*> found;
    for (SceneObject* root : roots) {
        SpreadActivity(*root, !root->parent || root->parent->isActive);
        Collect(*root, found);
    }
    for (Component* component : found) Create(*component);
    for (Component* component : found) Enable(*component);
}

void SceneWork::FallAsleep(SceneObject& object) {
    std::vector<Component*> found;
    Collect(object, found);
    SpreadActivity(object, !object.parent || object.parent->isActive);
    for (Component* component : found)
        if (!component->host->isActive) Disable(*component);
    for (Component* component : found)
        if (component->hasRoutines && !component->host->isActive) RoutineRunner::Hide(*component);
}

// The end of things

void SceneWork::Detach(SceneObject& object) {
    if (object.parent)
        std::erase(object.parent->children, &object);
    else if (object.scene)
        std::erase(object.scene->roots, &object);
}

void SceneWork::TakeDown(std::vector<Object*> marked) {
    std::vector<SceneObject*> objects, tops;
    std::vector<Component*> components;
    const auto takeComponent = [&](Component* component) {
        if (component->isDestroyed) return;
        component->isDestroyed = true;
        components.push_back(component);
    };
    const auto takeObject = [&](auto& self, SceneObject* object) -> void {
        if (!object->isDestroyed) {
            object->isDestroyed = true;
            objects.push_back(object);
        }
        for (Component* component : std::vector(object->components)) takeComponent(component);
        for (SceneObject* child : std::vector(object->children)) self(self, child);
    };
    const auto take = [&](Object* thing) {
        if (auto* object = dynamic_cast<SceneObject*>(thing))
            takeObject(takeObject, object);
        else if (auto* component = dynamic_cast<Component*>(thing))
            takeComponent(component);
    };

    // What handlers mark or hang below meanwhile joins, until nothing new is found.
    for (Object* thing : marked) take(thing);
    for (size_t done = 0; done < components.size();) {
        const size_t batch = components.size();
        for (size_t i = done; i < batch; ++i) Disable(*components[i]);
        for (size_t i = done; i < batch; ++i) {
            Component& component = *components[i];
            if (component.isCreated && component.type->Overrides(Callback::OnDestroy))
                Guard(component, "OnDestroy", [](Component& c) { c.OnDestroy(); });
            if (component.hasRoutines || component.hasCalls) RoutineRunner::Forget(component);
        }
        done = batch;
        for (const Ref<Object>& thing : std::exchange(doomed, {}))
            if (thing && !dynamic_cast<Asset*>(thing.Get()))
                take(thing);
            else if (thing)
                doomed.push_back(thing);
        for (SceneObject* object : std::vector(objects)) takeObject(takeObject, object);
    }
    if (objects.empty() && components.empty()) return;

    const auto isGone = [](const auto* thing) { return thing->isDestroyed; };
    std::unordered_set<const Type*> touched;
    for (Component* component : components) touched.insert(component->type);
    for (const Type* type : touched)
        if (const auto entry = classes.find(type); entry != classes.end()) std::erase_if(entry->second->members, isGone);
    for (auto* list : {&lists.steps, &lists.updates, &lists.lateCalls, &lists.waitingForStart})
        std::erase_if(*list, isGone);

    std::unordered_set<Scene*> scenes;
    for (SceneObject* object : objects) {
        if (object->scene) RemoveFromIndex(*object, object->name.text);
        if (object->parent && !object->parent->isDestroyed)
            std::erase(object->parent->children, object);
        else if (!object->parent && object->scene)
            scenes.insert(object->scene);
    }
    for (Scene* scene : scenes) std::erase_if(scene->roots, isGone);
    for (Component* component : components)
        if (!component->host->isDestroyed) std::erase(component->host->components, component);
    for (Component* component : components) delete component;
    for (SceneObject* object : objects) delete object;
}

namespace {
std::unordered_map<const Object*, std::unique_ptr<Asset>>& KeptAssets() {
    static auto* assets = new std::unordered_map<const Object*, std::unique_ptr<Asset>>;
    return *assets;
}
void DropAssets() { KeptAssets().clear(); }
RESTART_HOOK(RestartStage::Services, DropAssets);
}  // namespace

std::string Asset::Describe() const { return GetType().name + " " + name; }

void KeepAsset(std::unique_ptr<Asset> asset) {
    const Object* key = asset.get();
    KeptAssets()[key] = std::move(asset);
}

void Destroy(Object* thing) {
    if (thing) doomed.push_back(thing);
}

void SceneWork::RunDestruction() {
    std::vector<Object*> marked;
    for (const Ref<Object>& thing : std::exchange(doomed, {})) {
        if (auto* asset = dynamic_cast<Asset*>(thing.Get()))
            KeptAssets().erase(asset);
        else if (thing)
            marked.push_back(thing);
    }
    if (!marked.empty()) TakeDown(std::move(marked));
}

// The frame's calls

void SceneWork::RunStarts() {
    while (!lists.waitingForStart.empty()) {
        std::vector<Component*> waiting = std::exchange(lists.waitingForStart, {});
        std::ranges::stable_sort(waiting, {}, &Component::Id);
        for (Component* component : waiting) {
            if (component->isStarted || !component->isOn) continue;
            component->isStarted = component->getsFrames = true;
            if (component->type->Overrides(Callback::OnStart))
                Guard(*component, "OnStart", [](Component& c) { c.OnStart(); });
        }
    }
}

namespace {
/// Only who was there at the beginning; each is tested just before its call.
template <class Call>
void CallEach(const std::vector<Component*>& list, const bool Component::*isWanted, const char* name, Call call) {
    const size_t count = list.size();
    for (size_t i = 0; i < count; ++i) {
        Component* component = list[i];
        if (!(component->*isWanted)) continue;
        try {
            call(*component);
        } catch (...) {
            Log::Failure(component->Describe() + "." + name);
        }
    }
}
}  // namespace

void SceneWork::RunStepCalls() {
    CallEach(lists.steps, &Component::getsFrames, "OnPhysicsStep", [](Component& c) { c.OnPhysicsStep(); });
}
void SceneWork::RunUpdates() {
    CallEach(lists.updates, &Component::getsFrames, "OnUpdate", [](Component& c) { c.OnUpdate(); });
}
void SceneWork::RunLateCalls() {
    CallEach(lists.lateCalls, &Component::getsFrames, "OnLateUpdate", [](Component& c) { c.OnLateUpdate(); });
}

template <class Call>
void SceneWork::TellAll(Callback callback, Call call) {
    std::vector<Component*> listeners;
    for (const auto* one : classesInOrder)
        if (one->type->Overrides(callback)) listeners.insert(listeners.end(), one->members.begin(), one->members.end());
    detail::SortByCreation(listeners);
    for (Component* component : listeners)
        if (component->isCreated && component->host->isActive) Guard(*component, "application call", call);
}

static bool isToldAway = false;

void SceneWork::TellAway() {
    const bool away = Loop::IsAway();
    if (away == isToldAway) return;
    isToldAway = away;
    TellAll(Callback::OnPause, [away](Component& c) { c.OnPause(away); });
    TellAll(Callback::OnFocus, [away](Component& c) { c.OnFocus(!away); });
}

void SceneWork::QuitGame() {
    TellAll(Callback::OnQuit, [](Component& c) { c.OnQuit(); });
    Scenes::CloseAll();
}

void SceneWork::Reset() {
    Scenes::CloseAll();
    doomed.clear();
    isToldAway = false;
}

PHASE_HOOK(Phase::Application, SceneWork::TellAway);
PHASE_HOOK(Phase::Starts, SceneWork::RunStarts);
PHASE_HOOK(Phase::StepCalls, SceneWork::RunStepCalls);
PHASE_HOOK(Phase::Update, SceneWork::RunUpdates);
PHASE_HOOK(Phase::LateCalls, SceneWork::RunLateCalls);
PHASE_HOOK(Phase::Destruction, SceneWork::RunDestruction);
PHASE_HOOK(Phase::Quit, SceneWork::QuitGame);
RESTART_HOOK(RestartStage::Scenes, SceneWork::Reset);

}  // namespace engine
