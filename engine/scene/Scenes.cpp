#include "engine/scene/Scenes.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/scene/SceneFiles.h"
#include "engine/scene/SceneWork.h"

namespace engine {

Static<Event<SceneRef, Mode>> Scenes::Loaded;

struct Scenes::Request {
    std::string name;       ///< to load
    Mode mode = Mode::Add;
    SceneLoad load;
    Ref<Scene> toClose;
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
    TheState().requests.push_back({std::string(name), mode, load, {}});
    return load;
}

void Scenes::Close(std::string_view name) {
    if (Scene* scene = Find(name).Get()) TheState().requests.push_back({"", Mode::Add, {}, scene});
}

SceneRef Scenes::Create(std::string_view name) {
    auto* scene = new Scene;
    scene->name = name;
    TheState().open.push_back(scene);
    if (!TheState().active) TheState().active = scene;
    return scene;
}

std::vector<SceneRef> Scenes::Open() {
    std::vector<SceneRef> open;
    for (Scene* scene : TheState().open)
        if (TheState().kept != scene) open.emplace_back(scene);
    return open;
}

SceneRef Scenes::Find(std::string_view name) {
    const auto& open = TheState().open;
    const auto newest = std::find_if(open.rbegin(), open.rend(), [&](const Scene* scene) { return scene->name == name; });
    return newest == open.rend() ? SceneRef() : SceneRef(*newest);
}

SceneRef Scenes::Active() { return TheState().active.Get(); }

void Scenes::SetActive(const SceneRef& scene) {
    if (scene.IsOpen()) TheState().active = scene.Get();
}

void Scenes::Keep(SceneObject* object) {
    State& state = TheState();
    if (!object || (state.kept && object->GetScene() == state.kept)) return;
    if (!state.kept) {
        auto* kept = new Scene;
        kept->name = "Kept";
        state.open.push_back(kept);
        state.kept = kept;
    }
    if (object->Parent()) object->SetParent(nullptr);
    SceneWork::Detach(*object);
    state.kept->roots.push_back(object);
    SceneWork::ChangeScene(*object, state.kept);
}

void Scenes::Hook(When when, const char* name, void (*function)()) {
    auto& hooks = TheState().hooks;
    hooks.push_back({when, name, function});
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

void Scenes::CloseNow(const std::vector<Scene*>& closing) {
    std::vector<Object*> roots;
    for (Scene* scene : closing) roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    SceneWork::TakeDown(std::move(roots));
    State& state = TheState();
    for (Scene* scene : closing) {
        std::erase(state.open, scene);
        delete scene;
    }
    const auto oldest = std::ranges::find_if(state.open, [&](Scene* scene) { return state.kept != scene; });
    if (!state.active && oldest != state.open.end()) state.active = *oldest;
}

void Scenes::CloseAll() {
    State& state = TheState();
    state.requests.clear();
    CloseNow(std::vector(state.open));
    state.hasRun[0] = state.hasRun[1] = false;
}

void Scenes::CarryOut(Request& request) {
    State& state = TheState();
    if (request.name.empty()) {
        if (Scene* scene = request.toClose) CloseNow({scene});
        return;
    }
    RunHooks(When::BeforeFirstScene);
    if (request.mode == Mode::Replace) {
        std::vector<Scene*> old = state.open;
        std::erase_if(old, [&](Scene* scene) { return state.kept == scene; });
        CloseNow(old);
    }
    SceneFiles::Built built = SceneFiles::Build(request.name);
    request.load.state->isDone = true;
    if (!built.isFound) return Log::Error("there is no scene " + request.name);

    const SceneRef scene = Create(request.name);
    scene.Get()->settings = std::move(built.settings);
    if (request.mode == Mode::Replace) state.active = scene.Get();
    request.load.state->scene = scene;
    SceneWork::Enter(*scene.Get(), built.roots);
    SceneWork::WakeUp(built.roots);
    Clock::BeginLevel();
    Loaded.Raise(scene, request.mode);
    RunHooks(When::AfterFirstScene);
}

void Scenes::RunRequests() {
    std::vector<Request> due = std::exchange(TheState().requests, {});
    for (Request& request : due) CarryOut(request);
}

PHASE_HOOK(Phase::Scenes, Scenes::RunRequests);

}  // namespace engine
