#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/math/Color.h"
#include "engine/ui/UiText.h"

/// Browses the clips of a player with the keyboard, in a scene made for looking at them.
class AnimationTest : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> anim;  ///< none: the own one
    engine::Ref<engine::UiText> animNameTxt;

    void OnStart() override;
    void OnUpdate() override;

private:
    void Move(int by);
    void Play();

    std::vector<std::string> animNames;
    int animIndex = 0;
    bool loop = false;
};

/// How an editor draws the way of an animated object.
class AnimationPathDrawer : public engine::Component {
public:
    std::string clipName;
    int samplesPerSecond = 30;
    engine::Color pathColor{0, 1, 1, 1}, startColor{0, 1, 0, 1}, endColor{1, 0, 0, 1};
    float dotRadius = 0.1f;
    bool drawDots = true, drawLine = true;
};
