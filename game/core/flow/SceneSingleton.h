#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

namespace Utils {

/// Base of the managers that stand once in a scene: `T::Instance()` finds the manager once and keeps it.
template <class T>
class SceneSingleton : public engine::Component {
public:
    /// Searches the active objects when nothing is kept; may be null.
    static T* Instance() {
        if (T* kept = instance.Get()) return kept;
        instance = engine::FindFirst<T>();
        return instance.Get();
    }
    static bool IsInstanceExists() { return Instance() != nullptr; }
    /// Whether a living manager is kept, without a search.
    static bool IsInstanceNotNull() { return instance.Get() != nullptr; }

    /// A manager that overrides this calls it from its own.
    void OnCreate() override {
        if (!instance.Get()) instance = static_cast<T*>(this);
    }

protected:
    static inline engine::Static<engine::Ref<T>> instance;
};

/// One object for the whole process life, made on first use.
template <class T>
class Singleton {
public:
    static T& Instance() {
        if (!instance) instance = std::make_shared<T>();
        return *instance;
    }

private:
    static inline engine::Static<std::shared_ptr<T>> instance;
};

}  // namespace Utils
