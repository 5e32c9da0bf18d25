#include "engine/scene/SceneFiles.h"

namespace engine {
SceneFiles::Built SceneFiles::Build(std::string_view) { return {}; }
}  // namespace engine
