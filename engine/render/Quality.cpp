/*
 * Starting values of the picture settings: high level, finest shadows, 100 metres.
 */
#include "engine/render/Quality.h"

namespace engine {

Static<int> Quality::level = 1;
Static<int> Quality::shadowResolution = 3;
Static<float> Quality::shadowDistance = 100.0f;
Static<float> Quality::lodBias = 1.0f;

}  // namespace engine
