#pragma once
#include "engine/render/MeshRenderer.h"

namespace engine {

/// A mesh of a figure: with bones and with weights that would bend its shape. Both are kept and not drawn.
class FigureRenderer : public MeshRenderer {
public:
    std::vector<Ref<SceneObject>> bones;
    Ref<SceneObject> rootBone;

    /// As written, above 100 too; 0 when never written.
    float ShapeWeight(int index) const;
    void SetShapeWeight(int index, float weight);

private:
    DESCRIBED;
    std::vector<float> shapeWeights;
};

}  // namespace engine
