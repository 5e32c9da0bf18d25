#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

/// Builds scenes, templates and data assets from their JSON files. Parsed files stay in memory.
class SceneFiles {
public:
    struct Built {
        std::vector<SceneObject*> roots;  ///< quiet: they belong to no scene yet
        std::string settings;             ///< the scene's look as JSON text
        bool isFound = false;
    };
    /// All objects of the scene "Scenes/<name>" with their values and references.
    /// Faults are logged with file and path; the rest loads.
    static Built Build(std::string_view sceneName);
};

/// Checks over the packed content.
class Content {
public:
    /// All faults of all scene, template and asset files below a folder, each with file and place.
    static std::vector<std::string> Check(const std::string& folder);
};

}  // namespace engine
