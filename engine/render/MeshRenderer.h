#pragma once
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Shows a mesh at the pose of its object.
class MeshRenderer : public Renderer {
public:
    Ref<Mesh> mesh;

    Mesh* Surface() const override { return mesh; }

protected:
    Bounds OwnBounds() const override;
};

}  // namespace engine
