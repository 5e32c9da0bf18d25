#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

namespace engine {

/// What stands behind scenes, copies and the file loader: building quietly, waking up, taking down.
class SceneWork {
public:
    // Quiet building: nothing is called and nothing found until the objects enter a scene and wake up.
    static SceneObject* NewObject(std::string_view name);
    /// With what the type needs. Null for a class that can't be made.
    static Component* AddQuietly(SceneObject& object, const Type& type);
    static Component* AddAlone(SceneObject& object, const Type& type);  ///< without what it needs
    static void CopyPose(SceneObject& to, const SceneObject& from) { to.CopyPose(from); }
    static void HangQuietly(SceneObject& child, SceneObject* parent, Keep keep = Keep::Local);
    static void SetActiveQuietly(SceneObject& object, bool on) { object.isActiveSelf = on; }
    static void SetEnabledQuietly(Component& component, bool on) { component.isEnabled = on; }
    static const Type& TypeOf(const Component& component) { return *component.type; }
    static void Delete(SceneObject* unborn);
    static void Delete(Component* unborn);

    /// Puts finished trees into a scene: they are found from now on.
    static void Enter(Scene& scene, const std::vector<SceneObject*>& roots);
    /// Creation calls of everything active below, then the enable calls.
    static void WakeUp(const std::vector<SceneObject*>& roots);
    /// Disable and destroy calls over whole trees and single components, then their end.
    static void TakeDown(const std::vector<Object*>& doomed);

    // The frame's calls, run by the loop.
    static void TellAway();
    static void RunStarts();
    static void RunStepCalls();
    static void RunUpdates();
    static void RunLateCalls();
    static void RunDestruction();
    static void QuitGame();
    static void Reset();

private:
    friend class Component;
    friend class SceneObject;
    friend class ObjectName;
    friend class Scenes;

    class Ending;

    /// Runs one callback; a failure is logged with its place and the next one runs.
    template <class Call>
    static void Guard(Component& component, Callback callback, Call call) {
        try {
            call(component);
        } catch (...) {
            Log::Failure(component.Describe() + ", " + CallbackName(callback));
        }
    }

    static void SpreadActivity(SceneObject& object, bool aboveIsActive);
    static void Collect(SceneObject& object, std::vector<Component*>& found);
    static void Create(Component& component);
    static void Enable(Component& component);
    static void Disable(Component& component);
    static void FallAsleep(SceneObject& object);
    static void List(Component& component);
    static void ChangeScene(SceneObject& object, Scene* scene);
    static void Rename(SceneObject& object, std::string name);
    static void Detach(SceneObject& object);
    template <class Call>
    static void CallEach(const std::vector<Component*>& list, Callback callback, Call call);
    template <class Call>
    static void TellAll(Callback callback, Call call);
};

}  // namespace engine
