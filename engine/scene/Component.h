#pragma once
#include <string_view>

#include "engine/core/Describe.h"
#include "engine/core/Event.h"
#include "engine/scene/MathKinds.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class CameraPicture;
class Collider;
class Collider2D;
class Joint2D;
class RenderTexture;
struct Contact;
struct Contact2D;
struct PointerEvent;

/// Every callback of a component, in the order of the registry's bits.
// clang-format off
#define ENGINE_CALLBACKS(X)                                                                        \
    X(OnCreate) X(OnEnable) X(OnStart) X(OnPhysicsStep) X(OnUpdate) X(OnLateUpdate) X(OnDisable)   \
    X(OnDestroy) X(OnPause) X(OnFocus) X(OnQuit)                                                   \
    X(OnTriggerEnter) X(OnTriggerStay) X(OnTriggerExit)                                            \
    X(OnContactEnter) X(OnContactStay) X(OnContactExit) X(OnControllerHit)                         \
    X(OnTriggerEnter2D) X(OnTriggerStay2D) X(OnTriggerExit2D)                                      \
    X(OnContactEnter2D) X(OnContactStay2D) X(OnContactExit2D) X(OnJointBreak2D)                    \
    X(OnPointerDown) X(OnPointerDrag) X(OnPointerUp) X(OnPointerClick)                             \
    X(OnRectChanged) X(OnInvisible) X(OnImage) X(OnDrawScreen)
// clang-format on

#define ENGINE_CALLBACK_NAME(name) name,
enum class Callback : uint8_t { ENGINE_CALLBACKS(ENGINE_CALLBACK_NAME) Count };
#undef ENGINE_CALLBACK_NAME
/// For log lines.
const char* CallbackName(Callback callback);

/// Behaviour on a scene object. It overrides only the callbacks it needs; nobody else is called.
class Component : public Object {
public:
    ~Component() override;

    /// Once, when the object is first active in a scene; also for a disabled component.
    virtual void OnCreate() {}
    /// Object active and component enabled became true, or false: strictly in turn.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    /// Once, before the first frame call; held back while disabled or inactive.
    virtual void OnStart() {}
    virtual void OnPhysicsStep() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    /// Only after OnCreate.
    virtual void OnDestroy() {}
    virtual void OnPause(bool paused) { (void)paused; }
    virtual void OnFocus(bool focused) { (void)focused; }
    virtual void OnQuit() {}

    // These also reach disabled components, never inactive objects.
    virtual void OnTriggerEnter(Collider& other) { (void)other; }
    virtual void OnTriggerStay(Collider& other) { (void)other; }
    virtual void OnTriggerExit(Collider& other) { (void)other; }
    virtual void OnContactEnter(const Contact& contact) { (void)contact; }
    virtual void OnContactStay(const Contact& contact) { (void)contact; }
    virtual void OnContactExit(const Contact& contact) { (void)contact; }
    virtual void OnControllerHit(Collider& other) { (void)other; }
    virtual void OnTriggerEnter2D(Collider2D& other) { (void)other; }
    virtual void OnTriggerStay2D(Collider2D& other) { (void)other; }
    virtual void OnTriggerExit2D(Collider2D& other) { (void)other; }
    virtual void OnContactEnter2D(const Contact2D& contact) { (void)contact; }
    virtual void OnContactStay2D(const Contact2D& contact) { (void)contact; }
    virtual void OnContactExit2D(const Contact2D& contact) { (void)contact; }
    virtual void OnJointBreak2D(Joint2D& joint) { (void)joint; }
    virtual void OnPointerDown(const PointerEvent& event) { (void)event; }
    virtual void OnPointerDrag(const PointerEvent& event) { (void)event; }
    virtual void OnPointerUp(const PointerEvent& event) { (void)event; }
    virtual void OnPointerClick(const PointerEvent& event) { (void)event; }

    /// The own size changed in the layout.
    virtual void OnRectChanged() {}
    /// The last camera lost sight of the object's renderer.
    virtual void OnInvisible() {}
    /// The camera on this object has finished its picture.
    virtual void OnImage(RenderTexture* source, RenderTexture* target) { (void)source, (void)target; }
    /// After all other drawing; the place for ScreenDraw.
    virtual void OnDrawScreen() {}

    SceneObject* Host() const { return host; }
    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool on);
    /// Enabled and its object active.
    bool IsOn() const { return isEnabled && host && host->IsActive(); }
    std::string Describe() const override;

    // The object's pose and neighbours, for short.
    const std::string& ObjectName() const { return host->name; }
    Vector3 Position() const { return host->Position(); }
    void SetPosition(const Vector3& position) { host->SetPosition(position); }
    Quaternion Rotation() const { return host->Rotation(); }
    void SetRotation(const Quaternion& rotation) { host->SetRotation(rotation); }
    template <class T>
    T* Get() const {
        return host->Get<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const {
        return host->GetAll<T>();
    }
    template <class T>
    T* Above() const {
        return host->Above<T>();
    }
    template <class T>
    T* Below(Inactive inactive = Inactive::Skip) const {
        return host->Below<T>(inactive);
    }
    template <class T>
    std::vector<T*> AllBelow(Inactive inactive = Inactive::Skip) const {
        return host->AllBelow<T>(inactive);
    }

    /// Runs up to its first wait inside this call. On an inactive object nothing runs, unless it goes on when hidden.
    RoutineHandle StartRoutine(Routine routine, std::string_view name = "", WhenHidden whenHidden = WhenHidden::End);
    void StopRoutine(const RoutineHandle& routine);
    /// Every running routine of that name on this component.
    void StopRoutine(std::string_view name);
    void StopRoutines();

    /// Calls a method in game time, also while the object is inactive; 0 or less = next frame.
    template <class C>
    void CallAfter(double seconds, void (C::*method)()) {
        AddCall(seconds, Handler<>(static_cast<C*>(this), method));
    }
    /// Takes back all pending calls of a method, or all.
    template <class C>
    void CancelCalls(void (C::*method)()) {
        DropCalls(Handler<>(static_cast<C*>(this), method));
    }
    void CancelCalls();

protected:
    /// The component has been put on its object, maybe in a template; before its fields are filled.
    virtual void OnAttached() {}

private:
    friend class SceneObject;
    friend class SceneWork;
    friend class RoutineRunner;

    void AddCall(double seconds, Handler<> call);
    void DropCalls(const Handler<>& call);

    SceneObject* host = nullptr;
    const Type* type = nullptr;
    bool isEnabled = true;
    bool isCreated = false;
    bool isInCreate = false;  ///< OnCreate is running
    bool isOn = false;        ///< OnEnable came last, not OnDisable
    bool isStarted = false;
    bool getsFrames = false;  ///< on and started
    bool isDestroyed = false;
    bool isListed = false;
    bool hasRoutines = false, hasCalls = false;
};

template <class T>
requires std::is_base_of_v<Component, T>
struct CallbacksOf<T> {
    // A name that can't be read here (private, overloaded) was declared anew, so it counts as overridden.
#define ENGINE_CALLBACK_BIT(name)                                                                      \
    | uint64_t(!requires { requires std::is_same_v<decltype(&T::name), decltype(&Component::name)>; }) \
            << int(Callback::name)
    static constexpr uint64_t value = 0 ENGINE_CALLBACKS(ENGINE_CALLBACK_BIT);
#undef ENGINE_CALLBACK_BIT
};

/// The registry's entry, made on the spot for a class that nobody described.
template <class T>
const Type& ComponentType() {
    static const Type& type = []() -> const Type& {
        if constexpr (!std::is_abstract_v<T>)
            Types::Ensure(typeid(T), []() -> Description { return Describing<T>::template Start<Component>("", ""); });
        return Types::Of<T>();
    }();
    return type;
}

template <class T>
T* SceneObject::Add() {
    return static_cast<T*>(Add(ComponentType<T>()));
}

template <class Call>
void SceneObject::Tell(Callback callback, Call call) {
    const std::vector<Component*> listeners = components;  // a handler may add and remove
    for (Component* component : listeners) {
        if (!component->type->Overrides(callback) || !IsActive()) continue;
        try {
            call(*component);
        } catch (...) {
            Log::Failure(component->Describe() + ", " + CallbackName(callback));
        }
    }
}

}  // namespace engine

#include "engine/scene/Find.h"
