/*
 * Keeps the list of open scenes and carries out their loading and closing. Load and Close only
 * queue a request, which RunRequests takes up in the Scenes phase. A load copies the prepared
 * objects of an ObjectFile into a new scene, enters and wakes them, then marks the load as done
 * and raises Loaded. All of this works on one shared State, whose open list also holds the scene
 * for kept objects, though Open leaves it out.
 */
#include "engine/scene/Scenes.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneCloses.h"
#include "engine/scene/SceneFiles.h"
#include "engine/scene/SceneWork.h"
#include "engine/scene/TreeCopy.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SettingsStore.h"

namespace engine {

Static<Event<SceneRef, Mode>> Scenes::Loaded;
Static<Event<SceneRef>> SceneCloses;

// A set load.state marks a request to load; CarryOut treats one without it as a request to close
// toClose.
struct Scenes::Request {
    std::string name;  ///< to load
    Mode mode = Mode::Add;
    SceneLoad load;
    Ref<Scene> toClose;  ///< of a request that loads nothing
};

struct Scenes::State {
    std::vector<Scene*> open;  ///< in order of creation
    Ref<Scene> active, kept;
    std::vector<Request> requests;
    bool hasRun[2] = {false, false};

    struct ProcessHook {
        When when;
        std::string_view name;
        void (*function)();
    };
    std::vector<ProcessHook> hooks;
};

Scenes::State& Scenes::TheState() {
    static auto* state = new State;
    return *state;
}

SceneLoad Scenes::Load(std::string_view name, Mode mode) {
    SceneLoad load;
    load.state = std::make_shared<SceneLoad::State>();
    // The returned handle and the request share one state, through which the caller later sees
    // isDone and the scene.
    TheState().requests.push_back({std::string(name), mode, load, {}});
    return load;
}

void Scenes::Close(std::string_view name) {
    if (Scene* scene = Find(name).Get()) TheState().requests.push_back({"", Mode::Add, {}, scene});
}

Scene* Scenes::Add(std::string_view name, std::string settings) {
    auto* scene = new Scene;
    scene->name = name;
    scene->settings = std::move(settings);
    TheState().open.push_back(scene);
    return scene;
}

SceneRef Scenes::Create(std::string_view name) {
    Scene* scene = Add(name);
    if (!TheState().active) SetActive(scene);
    return scene;
}

std::vector<SceneRef> Scenes::Open() {
    std::vector<SceneRef> open;
    // Being left out, the kept scene is not found or closed by name and does not become active
    // when others close.
    for (Scene* scene : TheState().open)
        if (TheState().kept != scene) open.emplace_back(scene);
    return open;
}

SceneRef Scenes::Find(std::string_view name) {
    const std::vector<SceneRef> open = Open();
    const auto newest =
        std::find_if(open.rbegin(), open.rend(), [&](const SceneRef& one) { return one.Name() == name; });
    return newest == open.rend() ? SceneRef() : *newest;
}

SceneRef Scenes::Active() {
    return TheState().active.Get();
}

void Scenes::SetActive(const SceneRef& scene) {
    if (scene.IsOpen()) TheState().active = scene.Get();
}

void Scenes::Keep(SceneObject* object) {
    State& state = TheState();
    if (!object || !object->GetScene() || object->GetScene() == state.kept) return;
    if (!state.kept) state.kept = Add("Kept");
    if (object->Parent()) object->SetParent(nullptr);
    // The object is a root by now. Detach finds the root list through its old scene, so it must
    // run before ChangeScene.
    SceneWork::Detach(*object);
    state.kept->roots.push_back(object);
    SceneWork::ChangeScene(*object, state.kept);
}

void Scenes::Hook(When when, const char* name, void (*function)()) {
    auto& hooks = TheState().hooks;
    hooks.push_back({when, name, function});
    // Sorted by name, the hooks run in an order that does not depend on who registered first,
    // except among equal names.
    std::ranges::stable_sort(hooks, {}, &State::ProcessHook::name);
}

void Scenes::RunHooks(When when) {
    State& state = TheState();
    if (std::exchange(state.hasRun[int(when)], true)) return;
    for (const auto& hook : state.hooks)
        if (hook.when == when) {
            try {
                hook.function();
            } catch (...) {
                Log::Failure(hook.name);
            }
        }
}

static std::vector<Object*> RootsOf(const std::vector<Scene*>& scenes) {
    std::vector<Object*> roots;
    for (Scene* scene : scenes) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    return roots;
}

void Scenes::CloseNow(const std::vector<Scene*>& closing) {
    // What the destroy calls still make in these scenes ends with them, unless it never stops.
    constexpr int mostRounds = 8;
    // Each round gathers the roots anew, into a copy that stays valid while the scenes' own lists
    // shrink. A scene that still has roots after the eighth round stays open, while the others
    // close.
    for (int round = 0; round < mostRounds && !RootsOf(closing).empty(); ++round) SceneWork::TakeDown(RootsOf(closing));
    State& state = TheState();
    for (Scene* scene : closing) {
        if (!scene->roots.empty()) {
            Log::Error(scene->name + " can't close: its objects make new ones while they are destroyed");
            continue;
        }
        std::erase(state.open, scene);
        delete scene;
    }
    // The active scene may have been among the closed ones; the oldest one in Open then takes
    // over.
    const std::vector<SceneRef> open = Open();
    if (!state.active && !open.empty()) SetActive(open.front());
}

void Scenes::CloseAll() {
    State& state = TheState();
    state.requests.clear();
    // Hands over a copy, as CloseNow erases from state.open. Unlike Open, this list includes the
    // kept scene.
    CloseNow(std::vector(state.open));
    state.requests.clear();  // what the destroy calls asked for
    state.hasRun[0] = state.hasRun[1] = false;
}

void Scenes::CarryOut(Request& request) {
    if (request.load.state) return LoadNow(request);
    if (Scene* scene = request.toClose) {
        SceneCloses.Raise(scene);
        CloseNow({scene});
    }
}

void Scenes::LoadNow(Request& request) {
    RunHooks(When::BeforeFirstScene);
    SettingsStore::Save();
    const Ref<ObjectFile> file = Resources::Find<ObjectFile>("Scenes/" + request.name);
    if (!file || !file->isScene) {
        // Marked as done without a scene, so that nobody waits for it forever. The test comes
        // before any closing, so a wrong name leaves the open scenes standing.
        request.load.state->isDone = true;
        return Log::Error("there is no scene " + request.name);
    }

    State& state = TheState();
    const bool isMain = request.mode == Mode::Replace;
    if (isMain) {
        for (const SceneRef& scene : Open()) SceneCloses.Raise(scene);
        std::vector<Scene*> old = state.open;
        // The kept scene is spared, so its objects live on through a replacing load.
        std::erase(old, state.kept.Get());
        // What scenes of this very frame have asked for goes with them: two reloads at once bring one level.
        for (const Request& dropped : std::exchange(state.requests, {}))
            if (dropped.load.state) dropped.load.state->isDone = true;
        CloseNow(old);
        Layers::Reset();
    }
    Scene* scene = Add(request.name, file->settings);
    // Made active before the wake-up, so that root objects made in OnCreate land in this scene
    // when it replaces the others.
    if (isMain || !state.active) SetActive(scene);
    const std::vector<SceneObject*> roots = TreeCopy(file->roots).roots;
    SceneWork::Enter(*scene, roots);
    SceneWork::WakeUp(roots);
    Clock::BeginLevel();
    // Filled in after the wake-up: creation and enable calls still see the load as unfinished,
    // listeners of Loaded see it done.
    request.load.state->scene = scene;
    request.load.state->isDone = true;
    Loaded.Raise(scene, request.mode);
    RunHooks(When::AfterFirstScene);
}

void Scenes::RunRequests() {
    // With the queue swapped out, requests made meanwhile wait for the next run, unless a
    // replacing load drops them.
    std::vector<Request> due = std::exchange(TheState().requests, {});
    for (Request& request : due) CarryOut(request);
}

PHASE_HOOK(Phase::Scenes, Scenes::RunRequests);

}  // namespace engine
