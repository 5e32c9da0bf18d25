#pragma once
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneEvent.h"

class AnimatedObject;
class Animatrix;

/// One spot that a doctor mini-game treats. The game raises its progress and finishes it; the target shows both.
class DoctorMiniGameTarget : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    Refs<engine::ClipPlayer> anims;  ///< each with a clip "Anim"
    float animSpeed = 1;             ///< of the clips when finished, in real time
    bool animByProgress = false;     ///< the clips show a treatment that takes long enough to be seen
    bool disableAfterAnimationEnd = false;
    bool Use2DProgressAnim = false;  ///< `anim` shows the treatment
    engine::Ref<Animatrix> anim;
    Refs<AnimatedObject> animationWhenActive;   ///< play on while the spot is the one being worked on
    Refs<DoctorMiniGameTarget> neigborTargets;  ///< the spots of the same group, this one among them
    bool vibrationWhenAllNeigh = false;         ///< only the last of the group is felt

    engine::Ref<engine::SceneObject> marker;                           ///< a hint until it is finished; optional
    Refs<engine::SceneObject> objectsToEnable, objectsToDisableOnEnd;  ///< the treated and the untreated look
    engine::Ref<engine::SceneObject> movableElement;                   ///< what is brought somewhere
    engine::Ref<engine::SceneObject> target;                           ///< where to, or where it is taken out
    engine::Ref<engine::SpriteRenderer> movableSprite;                 ///< optional
    engine::SceneEvent<> OnDoneEvent;

    bool done = false;
    float progress = 0;    ///< 0..1
    float actionTime = 0;  ///< seconds that the treatment takes
    bool animCoroStarted = false;

    /// The mean of the group; of the target alone when it has none.
    float GroupProgress() const;

    /// A tool has come to it.
    void BeginAnimations(float seconds);
    /// Each frame in which the target is the one being worked on.
    void TargetIsActive();
    void PlayFinishAnimations();

private:
    bool ClipsFollowProgress() const;
    bool IsAnyClipPlaying() const;
    void PlayClips() const;
    void Vibrate() const;
    engine::Routine FollowWithClips();
    engine::Routine FollowWithPose();
    engine::Routine HideAfterClips();
};
