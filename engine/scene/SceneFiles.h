#pragma once
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// A scene or template file in its prepared form: finished objects outside every scene. It stays in memory, so that
/// loading the scene again only costs copying them.
class ObjectFile : public Asset {
public:
    ~ObjectFile() override;

    std::vector<SceneObject*> roots;
    Ref<SceneObject> original;  ///< of a template file: what the game gets and may write into, unlike the roots
    std::string settings;       ///< the scene's look as JSON text
    bool isScene = false;
};

/// Checks over the packed content.
class Content {
public:
    /// All faults of all scene, template and asset files below a folder, each with file and place.
    static std::vector<std::string> Check(const std::string& folder);
};

}  // namespace engine
