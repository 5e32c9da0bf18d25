/*
 * Walks an object tree and sorts the materials of its mesh renderers by shader into four lists:
 * all, standard, visible standard and missing. Each material enters through AddMat, which picks
 * the lists, and ShaderParams then records who wears it. ReplaceStandards works on what the last
 * walk found, so CollectMaterials has to run before it, and it walks again at the end to bring the
 * lists up to date.
 */
#include "game/core/preview/MaterialFinder.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/input/Keys.h"
#include "engine/render/MeshRenderer.h"
#include "engine/storage/SmallLetters.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

namespace {

ShaderParams* FindShader(MaterialFinder::Shaders& list, const std::string& name) {
    const auto found = std::ranges::find(list, name, &ShaderParams::shaderName);
    return found == list.end() ? nullptr : &*found;
}

// The reference points into the list and holds only until the next shader is added to it, so
// callers use it at once.
ShaderParams& FindOrAdd(MaterialFinder::Shaders& list, const std::string& name) {
    if (ShaderParams* found = FindShader(list, name)) return *found;
    ShaderParams& added = list.emplace_back();
    added.displayName = added.shaderName = name;
    return added;
}

bool IsStandard(const std::string& shader) {
    const std::string name = SmallLetters(shader);
    return name.find("standard") != std::string::npos || name.find("autodesk") != std::string::npos;
}

// An object without a mesh renderer is judged by its active state alone.
bool IsSeen(const SceneObject& object) {
    const auto* renderer = object.Get<MeshRenderer>();
    return object.IsActive() && (!renderer || renderer->IsEnabled());
}

/// The other slots stay.
}  // namespace

void ShaderParams::AddMaterial(Material* material, SceneObject* object, bool onlyActiveObject) {
    auto record = std::ranges::find_if(materials, [&](const ObjectMat& one) { return one.mat == material; });
    const bool isNew = record == materials.end();
    // Inserting can move the records, so the iterator is taken again from the result.
    if (isNew) record = materials.insert(record, {material ? material->name : "NULL", material, {}});
    // An object with the same material in two slots is listed and counted once.
    if (std::find(record->objects.begin(), record->objects.end(), object) != record->objects.end()) return;
    record->objects.emplace_back(object);
    // Three visible objects sharing one material count as 1 in the visible list, but as 3 in the
    // standard one.
    if (onlyActiveObject && !isNew) return;
    ++objectsCount;
    displayName = "[" + std::to_string(objectsCount) + "] " + shaderName;
}

void MaterialFinder::SetFirstMaterial(Renderer& renderer, Material* material) {
    std::vector<Ref<Material>> materials = renderer.Materials();
    // A renderer without slots gets one, so that there is a first to write to.
    if (materials.empty()) materials.emplace_back();
    materials[0] = material;
    renderer.SetMaterials(std::move(materials));
}

void MaterialFinder::CollectMaterials(SceneObject* object, bool itsFirstCall) {
    // Only the outermost call clears the lists; the calls for children add to them.
    if (itsFirstCall)
        for (Shaders* list :
             {&shaderParams, &standardShaderParams, &visibleStandardShaderParams, &missingMaterialParams})
            list->clear();
    if (const auto* renderer = object->Get<MeshRenderer>()) {
        // A renderer with no slots at all is reported as missing a material, just like one with an
        // empty slot.
        if (renderer->Materials().empty()) AddMat(nullptr, object);
        for (Material* material : renderer->Materials()) AddMat(material, object);
    }
    for (SceneObject* child : object->Children()) CollectMaterials(child, false);
}

void MaterialFinder::AddMat(Material* material, SceneObject* object) {
    if (!material) {
        FindOrAdd(shaderParams, "none").AddMaterial(nullptr, object, false);
        FindOrAdd(missingMaterialParams, "none").AddMaterial(nullptr, object, false);
        return;
    }
    const std::string shader = material->GetShader() ? material->GetShader()->name : "";
    FindOrAdd(shaderParams, shader).AddMaterial(material, object, false);
    if (!IsStandard(shader)) return;
    FindOrAdd(standardShaderParams, shader).AddMaterial(material, object, false);
    // The shader gets its entry before the check, so one that is used but not seen stands in this
    // list with a count of 0.
    ShaderParams& visible = FindOrAdd(visibleStandardShaderParams, shader);
    if (IsSeen(*object)) visible.AddMaterial(material, object, true);
}

void MaterialFinder::ReplaceStandards() {
    if (!replaceStandardMaterial) return Log::Error("We don't have material for replace!");
    for (const ShaderParams& shader : standardShaderParams)
        for (const ShaderParams::ObjectMat& material : shader.materials)
            for (SceneObject* object : material.objects)
                if (auto* renderer = object ? object->Get<MeshRenderer>() : nullptr)
                    SetFirstMaterial(*renderer, replaceStandardMaterial);
    // The lists are being read in the loops above, so they can be cleared and filled again only
    // after these end.
    CollectMaterials(Host(), true);
}

DESCRIBE(ShaderParams::ObjectMat) {
    FIELDS(matName, mat, objects);
}
DESCRIBE(ShaderParams) {
    FIELDS(displayName, shaderName, objectsCount, materials);
}
DESCRIBE(MaterialFinder, Component) {
    FIELDS(shaderParams, standardShaderParams, visibleStandardShaderParams, missingMaterialParams,
           replaceStandardMaterial);
    OPERATIONS(ReplaceStandards);
}
