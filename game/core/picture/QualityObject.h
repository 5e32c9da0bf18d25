#pragma once
#include "engine/render/Renderer.h"

/// Shows its object, or only its renderer, in one quality level.
class QualityObject : public engine::Component {
public:
    bool affectRendererInsteadOfObject = false;
    bool enableOnlyIfHQ = true, enableOnlyIfLQ = false;  ///< with both only in low quality

    void OnStart() override;
    void UpdateObjectActive(bool highQualityEnabled);

private:
    engine::Ref<engine::Renderer> rend;
};

/// Gives a renderer one of two materials by quality.
class MaterialQualityChanger : public engine::Component {
public:
    engine::Ref<engine::Material> material_iOS_HQ, material_iOS_LQ;  ///< not read on this platform
    engine::Ref<engine::Material> material_GP_HQ, material_GP_LQ;
    int materialIndex = 0;

    void OnStart() override;
    void UpdateMaterial(bool highQualityEnabled);
    void UpdateMaterialsTable(int index, engine::Material* mat);

private:
    engine::Ref<engine::Renderer> rend;
};
