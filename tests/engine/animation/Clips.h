#pragma once
#include "engine/animation/ClipPlayer.h"
#include "tests/support/Frames.h"

/// A clip that moves its object along x as far as seconds have passed, times `pace`.
inline engine::AnimationClip* MovingClip(const char* name, float length, engine::WrapMode wrap, float pace = 1) {
    auto* clip = engine::Make<engine::AnimationClip>(name, length, wrap);
    clip->tracks = {{.value = "position", .keys = {{0, 0, 0, 0}, {length, length * pace, 0, 0}}, .linear = true}};
    return clip;
}

inline engine::ClipPlayer* PlayerWith(std::initializer_list<engine::AnimationClip*> clips) {
    auto* player = engine::SceneObject::Create("Animated")->Add<engine::ClipPlayer>();
    for (engine::AnimationClip* clip : clips) player->Add(clip);
    return player;
}

inline float X(const engine::Component* component) {
    return component->Host()->LocalPosition().x;
}
