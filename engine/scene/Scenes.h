#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// An open scene: the owner of its root objects.
class Scene final : public Object {
public:
    std::string name;
    std::string settings;  ///< the file's "settings" as JSON text: how the scene looks
    std::vector<SceneObject*> roots;

    std::string Describe() const override { return name; }
};

/// A scene that may be closed meanwhile.
class SceneRef {
public:
    SceneRef() = default;
    SceneRef(engine::Scene* scene) : scene(scene) {}
    bool IsOpen() const { return bool(scene); }
    std::string Name() const { return scene ? scene->name : ""; }
    std::vector<SceneObject*> Roots() const { return scene ? scene->roots : std::vector<SceneObject*>(); }
    engine::Scene* Get() const { return scene; }
    bool operator==(const SceneRef& other) const { return scene == other.scene; }

private:
    Ref<engine::Scene> scene;
};

enum class Mode { Replace, Add };

/// A load under way; copies share it.
class SceneLoad {
public:
    bool IsDone() const { return !state || state->isDone; }
    float Progress() const { return IsDone() ? 1 : 0; }
    SceneRef Scene() const { return state ? state->scene : SceneRef(); }

private:
    friend class Scenes;
    struct State {
        bool isDone = false;
        SceneRef scene;
    };
    std::shared_ptr<State> state;
};

/// The open scenes. Loads and closes are carried out at the beginning of the next frame, in the order asked.
class Scenes {
public:
    /// An unknown name ends with an error line and an absent scene. `Replace` closes every scene but the kept one.
    static SceneLoad Load(std::string_view name, Mode mode = Mode::Replace);
    /// The newest open scene of that name at the time of asking; none: nothing.
    static void Close(std::string_view name);
    /// An empty scene, at once.
    static SceneRef Create(std::string_view name);

    static std::vector<SceneRef> Open();
    static SceneRef Find(std::string_view name);
    /// New objects go there.
    static SceneRef Active();
    static void SetActive(const SceneRef& scene);
    /// Moves an object to a scene that no load closes.
    static void Keep(SceneObject* object);

    /// After the creation calls, before any start.
    static Static<Event<SceneRef, Mode>> Loaded;

    /// For the program's start: functions that run once in each process life.
    enum class When { BeforeFirstScene, AfterFirstScene };
    static void Hook(When when, const char* name, void (*function)());

    /// Run by the frame loop.
    static void RunRequests();

private:
    friend class SceneWork;
    struct Request;
    struct State;
    static State& TheState();
    static Scene* Add(std::string_view name, std::string settings = "");
    static void CarryOut(Request& request);
    static void LoadNow(Request& request);
    static void CloseNow(const std::vector<Scene*>& scenes);
    static void CloseAll();
    static void RunHooks(When when);
};

}  // namespace engine

#define ENGINE_PROCESS_NAME(line) ENGINE_PROCESS_NAME_NOW(line)
#define ENGINE_PROCESS_NAME_NOW(line) processHook##line
/// PROCESS_HOOK(BeforeFirstScene, ReadThreadId);
#define PROCESS_HOOK(when, function)                                      \
    [[maybe_unused]] static const bool ENGINE_PROCESS_NAME(__COUNTER__) = \
        (::engine::Scenes::Hook(::engine::Scenes::When::when, #function, &function), true)
