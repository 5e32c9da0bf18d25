#include "engine/render/Quality.h"

namespace engine {

Static<int> Quality::level = 1;
Static<int> Quality::shadowResolution = 1024;
Static<float> Quality::shadowDistance = 150.0f;
Static<float> Quality::lodBias = 1.0f;

}  // namespace engine
