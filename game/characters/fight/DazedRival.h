#pragma once
#include "game/characters/fight/FightingFigure.h"

class FighterController;

/// A rival who reels once a share of his life is gone: the next hit then throws him down. He gets up angry and fights
/// on with other moves. With hardly any life left he may reel once more: that hit is the last.
class DazedRival : public engine::Component {
public:
    float atLife = 0.5f;   ///< share of his life that is left
    float atLastLife = 0;  ///< the same for the second time; 0: there is none
    float time = 3.5f;     ///< seconds in which he waits for that hit
    engine::Ref<engine::AnimationClip> reelingClip, fallingClip;
    float flight = 2;                        ///< metres by which he is thrown back
    engine::Ref<engine::SceneObject> stars;  ///< about his head while he reels and lies
    engine::Ref<engine::SceneObject> anger;  ///< shown from then on
    FightingFigure::Moves angryHits;         ///< in place of his usual ones from then on
    engine::Vector3 view;                    ///< by which the camera moves for the rest of the fight

    /// And has done so for long enough to be seen.
    bool IsReeling() const;
    bool IsLast() const { return timesReeled == 2; }
    /// The big hit.
    void Fall();

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine Reel();
    engine::Routine LieAndGetUp();
    void GoOnAngrily();
    void StandAs(engine::AnimationClip* clip);

    engine::Ref<FighterController> fighter;
    engine::Ref<engine::AnimationClip> usualClip;
    float fullLife = 0;
    double waitsSince = 0;  ///< game time
    bool isReeling = false, isAngry = false;
    int timesReeled = 0;
};
