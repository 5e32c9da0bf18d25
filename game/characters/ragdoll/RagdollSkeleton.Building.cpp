/*
 * Copies the pieces of a source skeleton into a ragdoll template and wires them up for injuries.
 * AddSkelleton clears an earlier build, then looks for one piece for each physics body below the
 * ragdoll: FindJoin turns the body's name into a wanted piece name, AddBone searches the copied
 * pieces for it, and PlaceBone hangs the piece under the body. Placed pieces are listed in bones,
 * which is what RemoveSkeleton destroys.
 */
#include <algorithm>
#include <sstream>

#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"

using namespace engine;

// Building the skeleton into the template of a character. Names are those that its modellers use.

namespace {

std::string Lower(std::string text) {
    // The lambda takes unsigned char because std::tolower is undefined for negative values, which
    // a plain char may have outside ASCII.
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

bool Has(const std::string& text, std::string_view part) {
    return text.find(part) != std::string::npos;
}

/// The mark of things that stay when another character is loaded.
void MarkAsForeign(SceneObject& object) {
    // Pieces come here from CopySource and again from PlaceBone; the test keeps the mark from
    // being added twice.
    if (!Has(object.name, "CFXM")) object.name = object.name + " CFXM";
}

}  // namespace

void RagdollSkeleton::AddSkelleton() {
    // Has to come first: besides the old pieces it deals with ragdollController, which is
    // dereferenced just below.
    RemoveSkeleton();
    if (!skeletonSource) return Log::Error("NO SkeletonSource!!!");
    tPoseGO = ragdollController->ragdollObject;
    bodyMesh = tPoseGO->Below<FigureRenderer>(Inactive::Include);
    KeepStandardMaterials();

    const std::vector<MeshRenderer*> pieces = CopySource();
    for (Body* bone : tPoseGO->AllBelow<Body>(Inactive::Include)) AddBone(*bone, pieces);

    if (!bodyStandardMaterial) Log::Error("bodyStandardMaterial is missing in RagdolSkeleton!!!");
    if (!bodyTransparentMaterial) Log::Error("bodyTransparentMaterial is missing in RagdolSkeleton!!!");
    if (!bodyMesh) Log::Error("bodyMesh is missing in RagdolSkeleton!!!");
    ApplyRagdollSkeletonScript();
}

void RagdollSkeleton::RemoveSkeleton() {
    for (SceneObject* bone : std::exchange(bones, {})) Destroy(bone);
    ragdollController = Get<RagdollController>();
}

// Fills only empty slots, so a standard material that is already known isn't replaced by the
// see-through one while the body wears that.
void RagdollSkeleton::KeepStandardMaterials() {
    if (!bodyMesh) return;
    const auto& materials = bodyMesh->Materials();
    if (!bodyStandardMaterial && !materials.empty()) bodyStandardMaterial = materials[0];
    if (replace2Materials && !bodyStandardMaterial2 && materials.size() > 1) bodyStandardMaterial2 = materials[1];
}

/// The bones side by side, so that each can go its own way; only hands and feet stay where they hang.
std::vector<MeshRenderer*> RagdollSkeleton::CopySource() const {
    SceneObject* copy = Copy(skeletonSource);
    // Gathered before the pieces are moved, so the search in AddBone goes by the source's order,
    // not by the sibling order set below.
    const auto pieces = copy->AllBelow<MeshRenderer>(Inactive::Include);
    for (const MeshRenderer* piece : pieces) {
        SceneObject& object = *piece->Host();
        MarkAsForeign(object);
        if (&object == copy || Has(object.name, "dlon") || Has(object.name, "stopa")) continue;
        object.SetParent(copy);
        object.SetIndex(Has(object.name, "przedramie") ? copy->ChildCount() - 1 : 0);
    }
    return pieces;
}

void RagdollSkeleton::AddBone(Body& ragdollBone, const std::vector<MeshRenderer*>& pieces) {
    const std::string& boneName = ragdollBone.Host()->name;
    const BonesJoin* join = FindJoin(boneName);
    if (!join) return Log::Error("No bJoin: " + boneName);
    const std::string wanted = Lower(join->skeletonBoneName);
    // The first piece that contains the wanted text wins: "ramie" would also fit "przedramie", so
    // the order of the pieces matters.
    const auto found = std::ranges::find_if(pieces, [&](const MeshRenderer* piece) {
        const std::string name = Lower(piece->ObjectName());
        const bool fits = Has(name, wanted);
        Log::Error(name + "   " + wanted + "    " + (fits ? "True" : "False"));
        return fits;
    });
    if (found == pieces.end()) return Log::Error("Bone is missing in object: " + boneName + "!!!");
    PlaceBone(**found, *ragdollBone.Host());
}

/// The last one that fits any part of the name.
const RagdollSkeleton::BonesJoin* RagdollSkeleton::FindJoin(const std::string& ragdollBone) const {
    const BonesJoin* found = nullptr;
    std::istringstream parts(ragdollBone);
    // With '_' as separator, "Left_Arm" is tested as "Left" and then "Arm", and a join that fits
    // "Arm" replaces one that fits "Left". A fragment that contains the separator can't fit.
    for (std::string part; std::getline(parts, part, separator);)
        for (const BonesJoin& join : bonesJoin)
            for (const std::string& fragment : join.ragdollBoneNames)
                if (Has(Lower(part), Lower(fragment))) found = &join;
    return found;
}

void RagdollSkeleton::PlaceBone(MeshRenderer& piece, SceneObject& ragdollBone) {
    SceneObject& object = *piece.Host();
    std::string name = object.name;
    // Seven is the length of "(Clone)": "klata(Clone) CFXM" becomes "klata CFXM".
    if (const size_t mark = name.find("(Clone)"); mark != std::string::npos) name.erase(mark, 7);
    object.name = name;
    MarkAsForeign(object);
    bones.push_back(&object);
    object.SetParent(&ragdollBone);
    object.SetIndex(0);

    // RemoveSkeleton takes away only the pieces, so a second build finds the sensor still on the
    // body and points it to the new piece.
    auto* injury = ragdollBone.GetOrAdd<InjuryScript>();
    injury->ragdollSkeleton = this;
    injury->boneMesh = &piece;
    if (Has(name, "miednica") || Has(name, "klata")) injury->probability = 0.5f;
}

void RagdollSkeleton::ApplyRagdollSkeletonScript() {
    // Reaches sensors that PlaceBone didn't touch as well, such as those on bodies without a
    // fitting piece.
    for (InjuryScript* injury : tPoseGO->AllBelow<InjuryScript>(Inactive::Include)) injury->ragdollSkeleton = this;
}

void RagdollSkeleton::ChangeMaterials() {
    if (!bodyMesh) bodyMesh = tPoseGO->Below<FigureRenderer>(Inactive::Include);
    KeepStandardMaterials();
    // Works as a switch: a body in its standard material turns see-through, one in another
    // material gets the standard one back.
    ShowThroughBody(bodyMesh && bodyMesh->FirstMaterial() == bodyStandardMaterial.Get());
}

// Only forgets the references. Pieces already built in stay in the scene, and RemoveSkeleton can't
// find them afterwards.
void RagdollSkeleton::Clear() {
    tPoseGO = skeletonSource = nullptr;
    bodyMesh = nullptr;
    bodyStandardMaterial = bodyTransparentMaterial = bodyStandardMaterial2 = bodyTransparentMateria2 = nullptr;
    bones.clear();
}
