#pragma once
#include <string>
#include <vector>

#include "engine/render/Renderer.h"

/// The materials of one shader and the objects that wear them.
struct ShaderParams {
    struct ObjectMat {
        std::string matName;
        engine::Ref<engine::Material> mat;
        std::vector<engine::Ref<engine::SceneObject>> objects;
    };

    std::string displayName;  ///< with the number of objects
    std::string shaderName;
    int objectsCount = 0;
    std::vector<ObjectMat> materials;

    /// Objects that are only listed when active aren't counted again for a known material.
    void AddMaterial(engine::Material* material, engine::SceneObject* object, bool onlyActiveObject);
};

/// Lists which shaders a scene uses, to find what should not be there, and replaces those materials.
class MaterialFinder : public engine::Component {
public:
    using Shaders = std::vector<ShaderParams>;

    Shaders shaderParams;
    Shaders standardShaderParams;         ///< heavy ones that don't belong in the game
    Shaders visibleStandardShaderParams;  ///< the same with what is really seen
    Shaders missingMaterialParams;
    engine::Ref<engine::Material> replaceStandardMaterial;

    void CollectMaterials(engine::SceneObject* object, bool itsFirstCall);
    void AddMat(engine::Material* material, engine::SceneObject* object);
    void ReplaceStandards();
    static void SetFirstMaterial(engine::Renderer& renderer, engine::Material* material);
};
