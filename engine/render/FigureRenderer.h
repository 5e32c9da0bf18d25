#pragma once
#include "engine/render/MeshRenderer.h"

namespace engine {

/// A mesh with weights that bend its shape. Its bones are kept and not drawn.
class FigureRenderer : public MeshRenderer {
public:
    std::vector<Ref<SceneObject>> bones;
    Ref<SceneObject> rootBone;

    /// As written, above 100 too; 0 when never written.
    float ShapeWeight(int index) const;
    void SetShapeWeight(int index, float weight);
    std::span<const float> ShapeWeights() const override { return shapeWeights; }

private:
    DESCRIBED;
    std::vector<float> shapeWeights;
};

}  // namespace engine
