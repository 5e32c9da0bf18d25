/*
 * Hangs an inactive rider on a car, gives it an animated rig and a ragdoll of the same figure,
 * links rider and car to each other, and then activates it and runs one frame. The car is either
 * made here or handed in by the test. `rigBones` and `bones` have the same order, so an index
 * means the same part in both.
 */
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

/// A rider on the player's vehicle, whose rig and ragdoll are a hip, a chest and a head. Nothing has weight.
/// `MountedRider mounted(Edition04, {"FlyingLoop"}); mounted.rider->EnableRagdoll(true);`
struct MountedRider {
    RearWheelDrive* drive;
    engine::Body* vehicle;
    RagdollController* rider = nullptr;
    engine::Body* body = nullptr;        ///< the rig's own
    engine::SceneObject* rig = nullptr;  ///< with the clip player
    std::vector<engine::SceneObject*> rigBones;
    std::vector<engine::Body*> bones;  ///< of the ragdoll

    // The comma sets the edition before the car is made. The PlayerCar is a temporary, but its
    // drive belongs to the scene and remains.
    explicit MountedRider(MultiProject::MultiProjectTypeEnum edition, const std::vector<std::string>& clips = {},
                          const std::function<void(RagdollController&)>& settings = {})
        : MountedRider((PlayEdition(edition), *PlayerCar().drive), clips, settings) {}

    // For a car that exists already; the edition is then left to the caller.
    explicit MountedRider(RearWheelDrive& car, const std::vector<std::string>& clips = {},
                          const std::function<void(RagdollController&)>& settings = {})
        : drive(&car), vehicle(car.Get<engine::Body>()) {
        using namespace engine;
        SceneObject* root = SceneObject::Create("Rider", car.Host());
        root->SetActive(false);
        root->SetLocalPosition({0, 1, 0});
        root->Add<BoxCollider>()->size = {0.6f, 1.6f, 0.6f};
        body = root->Add<Body>();
        body->kinematic = true;
        body->useGravity = false;
        rider = root->Add<RagdollController>();
        rig = SceneObject::Create("Rig", root);
        rider->anim = rig->Add<ClipPlayer>();
        for (const std::string& clip : clips) {
            // The end of the name decides: "FlyingLoop" repeats, while a name without that ending
            // plays once. Each clip lasts 1 s.
            const WrapMode wrap = clip.ends_with("Loop") ? WrapMode::Loop : WrapMode::Once;
            rider->anim->clips.push_back(Make<AnimationClip>(clip, 1.0f, wrap));
        }
        SceneObject::Create("Sparks CFXM", rig);
        rigBones = Figure(rig);
        rider->ragdollObject = SceneObject::Create("Ragdoll", root);
        for (SceneObject* bone : Figure(rider->ragdollObject)) {
            bone->layer = Layers::Number("Ragdoll0");
            bone->Add<SphereCollider>()->radius = 0.1f;
            bones.push_back(bone->Add<Body>());
            bones.back()->useGravity = false;
            bones.back()->angularDrag = 0;
        }
        // The first bone is the hip, the root of the chain.
        rider->ragdollMainRigid = bones[0];
        rider->vehicleRigid = vehicle;
        rider->rearWheelDrive = drive;
        drive->ragdollController = rider;
        // Called last before activation, so a test can override what was set above and the rider
        // starts with it.
        if (settings) settings(*rider);
        root->SetActive(true);
        RunFrames(1);
    }

private:
    // Builds a chain in which each bone is the child of the one before and 0.4 above it, which
    // puts the head 1.2 above the root. The root only seeds the list and is removed before
    // returning.
    static std::vector<engine::SceneObject*> Figure(engine::SceneObject* root) {
        std::vector<engine::SceneObject*> bones{root};
        for (const char* name : {"Hip", "Chest", "Head"}) {
            bones.push_back(engine::SceneObject::Create(name, bones.back()));
            bones.back()->SetLocalPosition({0, 0.4f, 0});
        }
        bones.erase(bones.begin());
        return bones;
    }
};
