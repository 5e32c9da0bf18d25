/*
 * Static shortcuts to the engine's scene search, for one component or for all of a class. Both
 * forms skip inactive objects unless told otherwise.
 */
#pragma once
#include <vector>

#include "engine/scene/Find.h"

/// Searches the open scenes for components by class.
class ObjectWrapper {
public:
    template <class T>
    static T* FindObjectOfType(engine::Inactive inactive = engine::Inactive::Skip) {
        return engine::FindFirst<T>(inactive);
    }
    // A bool argument matches this overload exactly; a call without arguments picks the other one,
    // which alone has a default.
    template <class T>
    static T* FindObjectOfType(bool includeInactive) {
        return engine::FindFirst<T>(From(includeInactive));
    }
    template <class T>
    static std::vector<T*> FindObjectsOfType(engine::Inactive inactive = engine::Inactive::Skip) {
        return engine::FindAll<T>(inactive);
    }
    template <class T>
    static std::vector<T*> FindObjectsOfType(bool includeInactive) {
        return engine::FindAll<T>(From(includeInactive));
    }

private:
    static engine::Inactive From(bool includeInactive) {
        return includeInactive ? engine::Inactive::Include : engine::Inactive::Skip;
    }
};
