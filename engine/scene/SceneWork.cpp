/*
 * Carries objects and components through their life: quiet building, entering a scene, waking,
 * starting, frame calls and falling asleep. Enter puts a finished tree into a scene and into the
 * index, then WakeUp creates and enables what is active in it. Components with frame callbacks
 * wait in the index after their first enabling until RunStarts lets the frame calls reach them.
 * Flags on each component record how far it has come, and they are tested again right before a
 * call, since an earlier callback may have switched things on or off.
 */
#include "engine/scene/SceneWork.h"

#include <algorithm>

#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneIndex.h"

namespace engine {

namespace {

constexpr uint64_t Bit(Callback callback) {
    return uint64_t(1) << int(callback);
}
// Components with one of these have to pass through RunStarts, even without an OnStart, because
// that is where getsFrames is first set.
constexpr uint64_t FrameCallbacks =
    Bit(Callback::OnStart) | Bit(Callback::OnPhysicsStep) | Bit(Callback::OnUpdate) | Bit(Callback::OnLateUpdate);

}  // namespace

// Building

SceneObject* SceneWork::NewObject(std::string_view name) {
    auto* object = new SceneObject;
    object->name.text = name;
    return object;
}

Component* SceneWork::AddQuietly(SceneObject& object, const Type& type) {
    // Needs are added depth first, so they stand before the component that asked for them and get
    // their creation and enable calls earlier.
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
    // Set before OnAttached runs, so that it can already reach its host.
    component->host = &object;
    component->type = &type;
    object.components.push_back(component);
    ++SceneObject::treeChanges;
    component->OnAttached();
    return component;
}

void SceneWork::HangQuietly(SceneObject& child, SceneObject* parent, Keep keep) {
    ++SceneObject::treeChanges;
    Detach(child);
    child.parent = parent;
    if (parent) parent->children.push_back(&child);
    child.Hang(parent, keep);
}

void SceneWork::Delete(SceneObject* unborn) {
    for (SceneObject* child : unborn->children) Delete(child);
    for (Component* component : unborn->components) delete component;
    delete unborn;
}

void SceneWork::Delete(Component* unborn) {
    ++SceneObject::treeChanges;
    std::erase(unborn->host->components, unborn);
    delete unborn;
}

// Entering a scene

void SceneWork::List(Component& component) {
    // A component stays listed when its object leaves its scene, so coming back must not list it
    // twice.
    if (component.isListed) return;
    component.isListed = true;
    SceneIndex& index = SceneIndex::Get();
    auto& members = index.ClassOf(*component.type).members;  // almost always the youngest comes last
    // With members of Ids 3, 7 and 9, Id 8 goes in before 9.
    members.insert(std::ranges::upper_bound(members, component.Id(), {}, &Component::Id), &component);
    if (component.type->Overrides(Callback::OnPhysicsStep)) index.steps.push_back(&component);
    if (component.type->Overrides(Callback::OnUpdate)) index.updates.push_back(&component);
    if (component.type->Overrides(Callback::OnLateUpdate)) index.lateCalls.push_back(&component);
}

void SceneWork::ChangeScene(SceneObject& object, Scene* scene) {
    // Only a step into or out of the scenes touches the name index; going from one scene to
    // another keeps the entry. The root lists are left to the caller.
    if (scene && !object.scene) SceneIndex::Get().AddName(object);
    if (!scene && object.scene) SceneIndex::Get().RemoveName(object);
    object.scene = scene;
    if (scene)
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
    ++SceneObject::treeChanges;
    if (object.scene) SceneIndex::Get().RemoveName(object);
    object.name.text = std::move(name);
    if (object.scene) SceneIndex::Get().AddName(object);
}

// Waking up and falling asleep

void SceneWork::SpreadActivity(SceneObject& object, bool aboveIsActive) {
    // The flags of the whole subtree are settled before the callbacks run, so these see the final
    // state. Without a scene the result is false.
    object.isActive = aboveIsActive && object.isActiveSelf && object.scene;
    for (SceneObject* child : object.children) SpreadActivity(*child, object.isActive);
}

void SceneWork::Collect(SceneObject& object, std::vector<Component*>& found) {
    found.insert(found.end(), object.components.begin(), object.components.end());
    for (SceneObject* child : object.children) Collect(*child, found);
}

void SceneWork::Create(Component& component) {
    if (component.isCreated || component.isDestroyed || !component.host->isActive) return;
    // Set before the call, so that a nested WakeUp does not create twice. If OnCreate switches its
    // object off and on again, isInCreate holds the enabling back until the outer WakeUp reaches
    // it.
    component.isCreated = component.isInCreate = true;
    if (component.type->Overrides(Callback::OnCreate))
        Guard(component, Callback::OnCreate, [](Component& c) { c.OnCreate(); });
    component.isInCreate = false;
}

void SceneWork::Enable(Component& component) {
    const bool isReady = component.isCreated && !component.isInCreate && !component.isDestroyed;
    if (component.isOn || !isReady || !component.isEnabled || !component.host->isActive) return;
    component.isOn = true;
    // Once started, a component gets frames again right away. Before that it queues, even twice if
    // switched off and on while waiting; RunStarts skips the second entry.
    if (component.isStarted)
        component.getsFrames = true;
    else if (component.type->callbacks & FrameCallbacks)
        SceneIndex::Get().waitingForStart.push_back(&component);
    if (component.type->Overrides(Callback::OnEnable))
        Guard(component, Callback::OnEnable, [](Component& c) { c.OnEnable(); });
}

void SceneWork::Disable(Component& component) {
    if (!component.isOn) return;
    // Cleared before OnDisable, so a frame pass that is under way skips the component too.
    component.isOn = component.getsFrames = false;
    if (component.type->Overrides(Callback::OnDisable))
        Guard(component, Callback::OnDisable, [](Component& c) { c.OnDisable(); });
}

void SceneWork::WakeUp(const std::vector<SceneObject*>& roots) {
    std::vector<Component*> found;
    for (SceneObject* root : roots) {
        SpreadActivity(*root, !root->parent || root->parent->isActive);
        Collect(*root, found);
    }
    // Creation runs over all roots before the first enable call, so OnEnable can count on its
    // active neighbours having had their OnCreate.
    for (Component* component : found) Create(*component);
    for (Component* component : found) Enable(*component);
}

void SceneWork::FallAsleep(SceneObject& object) {
    std::vector<Component*> found;
    Collect(object, found);
    SpreadActivity(object, !object.parent || object.parent->isActive);
    // An earlier OnDisable may have switched the object on again; its remaining components then
    // stay on.
    for (Component* component : found)
        if (!component->host->isActive) Disable(*component);
    // Does not ask for isOn, as a component that was disabled before can still have routines.
    // Running last, it reads hasRoutines after all the OnDisable calls.
    for (Component* component : found)
        if (component->hasRoutines && !component->host->isActive) RoutineRunner::Hide(*component);
}

// The end of things

void SceneWork::Detach(SceneObject& object) {
    // Takes the object out of its list only. The parent and scene fields stay as they are, and
    // callers set them afterwards.
    if (object.parent)
        std::erase(object.parent->children, &object);
    else if (object.scene)
        std::erase(object.scene->roots, &object);
}

// The frame's calls

void SceneWork::RunStarts() {
    while (!SceneIndex::Get().waitingForStart.empty()) {
        // Swapping the queue out lets OnStart enable further components: they queue afresh and
        // start in another round of this same call.
        std::vector<Component*> waiting = std::exchange(SceneIndex::Get().waitingForStart, {});
        std::ranges::stable_sort(waiting, {}, &Component::Id);
        for (Component* component : waiting) {
            // A component switched off while waiting drops out here; Enable queues it again.
            if (component->isStarted || !component->isOn) continue;
            component->isStarted = component->getsFrames = true;
            if (component->type->Overrides(Callback::OnStart))
                Guard(*component, Callback::OnStart, [](Component& c) { c.OnStart(); });
        }
    }
}

/// Only who was there at the beginning; each is tested just before its call.
template <class Call>
void SceneWork::CallEach(const std::vector<Component*>& list, Callback callback, Call call) {
    // Goes by index, because a call may make components and List then pushes onto this same
    // vector, which can move its storage.
    const size_t count = list.size();
    for (size_t i = 0; i < count; ++i)
        if (list[i]->getsFrames) Guard(*list[i], callback, call);
}

void SceneWork::RunStepCalls() {
    CallEach(SceneIndex::Get().steps, Callback::OnPhysicsStep, [](Component& c) { c.OnPhysicsStep(); });
}
void SceneWork::RunUpdates() {
    CallEach(SceneIndex::Get().updates, Callback::OnUpdate, [](Component& c) { c.OnUpdate(); });
}
void SceneWork::RunLateCalls() {
    CallEach(SceneIndex::Get().lateCalls, Callback::OnLateUpdate, [](Component& c) { c.OnLateUpdate(); });
}

template <class Call>
void SceneWork::TellAll(Callback callback, Call call) {
    std::vector<Component*> listeners;
    for (const auto* one : SceneIndex::Get().Classes())
        if (one->type->Overrides(callback)) listeners.insert(listeners.end(), one->members.begin(), one->members.end());
    detail::SortByCreation(listeners);
    for (Component* component : listeners)
        if (component->isCreated && component->host->isActive) Guard(*component, callback, call);
}

static bool isToldAway = false;

void SceneWork::TellAway() {
    const bool away = Loop::IsAway();
    if (away == isToldAway) return;
    isToldAway = away;
    // Going away gives OnPause(true) to all listeners and then OnFocus(false); coming back gives
    // OnPause(false) and then OnFocus(true).
    TellAll(Callback::OnPause, [away](Component& c) { c.OnPause(away); });
    TellAll(Callback::OnFocus, [away](Component& c) { c.OnFocus(!away); });
}

void SceneWork::QuitGame() {
    // Comes before the closing, while the scenes and their objects still stand.
    TellAll(Callback::OnQuit, [](Component& c) { c.OnQuit(); });
    Scenes::CloseAll();
}

void SceneWork::Reset() {
    Scenes::CloseAll();
    // The static outlives a restart. Left at true, it would make the new game hear of a return
    // without having been told of the leaving.
    isToldAway = false;
}

PHASE_HOOK(Phase::Application, SceneWork::TellAway);
PHASE_HOOK(Phase::Starts, SceneWork::RunStarts);
PHASE_HOOK(Phase::StepCalls, SceneWork::RunStepCalls);
PHASE_HOOK(Phase::Update, SceneWork::RunUpdates);
PHASE_HOOK(Phase::LateCalls, SceneWork::RunLateCalls);
PHASE_HOOK(Phase::Quit, SceneWork::QuitGame);
RESTART_HOOK(RestartStage::Scenes, SceneWork::Reset);

}  // namespace engine
