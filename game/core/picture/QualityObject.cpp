/*
 * Fits single objects to the quality level. Both components subscribe to the manager's change
 * event when they start, and apply the present level themselves, since the event comes only with a
 * change. One then switches its object or renderer, the other swaps a material.
 */
#include "game/core/picture/QualityObject.h"

#include "game/core/picture/QualityManager.h"

using namespace engine;

void QualityObject::OnStart() {
    if (affectRendererInsteadOfObject) rend = Get<Renderer>();
    QualityManager::QualityChangeEvent.Subscribe(this, &QualityObject::UpdateObjectActive);
    UpdateObjectActive(QualityManager::HqEnabled());
}

void QualityObject::UpdateObjectActive(bool highQualityEnabled) {
    const auto show = [this](bool on) {
        if (!affectRendererInsteadOfObject)
            Host()->SetActive(on);
        else if (rend)
            rend->SetEnabled(on);
    };
    if (enableOnlyIfHQ) show(highQualityEnabled);
    // This runs last, so it decides when both flags are set; with neither, nothing is touched.
    if (enableOnlyIfLQ) show(!highQualityEnabled);
}

void MaterialQualityChanger::OnStart() {
    rend = Get<Renderer>();
    QualityManager::QualityChangeEvent.Subscribe(this, &MaterialQualityChanger::UpdateMaterial);
    UpdateMaterial(QualityManager::HqEnabled());
}

void MaterialQualityChanger::UpdateMaterial(bool highQualityEnabled) {
    // A quality without a material leaves the present one in place.
    if (Material* mat = highQualityEnabled ? material_GP_HQ : material_GP_LQ) UpdateMaterialsTable(materialIndex, mat);
}

void MaterialQualityChanger::UpdateMaterialsTable(int index, Material* mat) {
    if (!rend) return;
    std::vector<Ref<Material>> materials = rend->OwnMaterials();
    // An index outside the renderer's slots changes nothing; the list isn't made longer for it.
    if (index < 0 || index >= int(materials.size())) return;
    materials[index] = mat;
    rend->SetMaterials(std::move(materials));
}

DESCRIBE(QualityObject, Component) {
    FIELDS(affectRendererInsteadOfObject, enableOnlyIfHQ, enableOnlyIfLQ);
}
DESCRIBE(MaterialQualityChanger, Component) {
    FIELDS(material_iOS_HQ, material_iOS_LQ, material_GP_HQ, material_GP_LQ, materialIndex);
}
