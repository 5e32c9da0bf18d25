#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/render/FigureRenderer.h"
#include "engine/scene/Component.h"
#include "game/characters/ragdoll/BoneTypes.h"

class InjuryScript;
class RagdollController;
namespace engine {
class Body;
}
namespace Game::Character {
class CharacterContaigner;
}

/// The skeleton of the rider, on the rider's object. A breaking bone shows it through the body for a moment, and the
/// first one of a run slows the game down.
class RagdollSkeleton : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    /// Which bone of the skeleton belongs to which bones of the ragdoll, by parts of their names.
    struct BonesJoin {
        std::vector<std::string> ragdollBoneNames;
        std::string skeletonBoneName;
    };

    static inline engine::Static<engine::Event<BoneTypes>> BoneInjuredEvent;
    static inline engine::Static<bool> isSkeleton{false};     ///< bones may be shown
    static inline engine::Static<bool> WasSlowMotion{false};  ///< the slow motion of this run has been used

    // For building the skeleton into a character's template
    engine::Ref<engine::SceneObject> skeletonSource;
    char separator = '_';  ///< between the parts of a ragdoll bone's name
    std::vector<BonesJoin> bonesJoin;
    engine::Ref<engine::SceneObject> tPoseGO;  ///< the ragdoll
    Refs<engine::SceneObject> bones;           ///< the skeleton's, as built in

    engine::Ref<engine::FigureRenderer> bodyMesh;
    engine::Ref<engine::Material> bodyStandardMaterial, bodyTransparentMaterial;
    bool replace2Materials = false;  ///< the body has a second one to change
    engine::Ref<engine::Material> bodyStandardMaterial2, bodyTransparentMateria2;
    bool disableSkeleton1 = true;  ///< seen only while a bone blinks
    engine::Color boneColor{0.7830189f, 0.7627897f, 0.6389729f, 1};

    engine::Ref<RagdollController> ragdollController;
    Refs<InjuryScript> injuries;  ///< all its bones
    int injuriesCounter = 0;      ///< so far
    int activeInjuries = 0;       ///< bones that blink
    double injuriesDelay = 0;     ///< real time of the next one at the earliest

    /// Breaks the bone unless too many are broken, it is too soon or the rider too slow.
    void WasInjury(InjuryScript& injury);
    void StartSlowMotion();

    /// Builds the skeleton into the ragdoll, with a sensor for each bone.
    void AddSkelleton();
    void RemoveSkeleton();
    /// Shows the body's other look.
    void ChangeMaterials();
    void Clear();
    void ApplyRagdollSkeletonScript();

    void OnCreate() override;
    void OnDestroy() override { isSkeleton = false; }

private:
    void FindInjuries(const engine::SceneObject& ragdoll);
    void CharacterLoaded(Game::Character::CharacterContaigner* character);
    void FollowReview();
    float Speed() const;
    engine::Routine Blink(engine::Ref<InjuryScript> injury);
    void ShowBones(bool on) const;
    void ShowThroughBody(bool on) const;
    engine::Routine SlowMotionCoro();

    void KeepStandardMaterials();
    std::vector<engine::MeshRenderer*> CopySource() const;
    void AddBone(engine::Body& ragdollBone, const std::vector<engine::MeshRenderer*>& pieces);
    const BonesJoin* FindJoin(const std::string& ragdollBone) const;
    void PlaceBone(engine::MeshRenderer& piece, engine::SceneObject& ragdollBone);
};
