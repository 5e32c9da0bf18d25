#pragma once
#include "engine/render/SpriteRenderer.h"
#include "game/racing/match/PlayerParamsClass.h"
#include "sdk/foundation/localization/LocalizedTextMesh.h"

class BaseAnimController;

/// The label that floats over a racer: place, flag and nick.
/// It shrinks away from the camera, or hides for good once the player comes close.
class PlaceListIndicatorGame : public engine::Component {
public:
    float startScaleDist = 6;  ///< metres from the camera up to which it has its full size; 0: it never shrinks
    float endScaleDist = 12;   ///< metres from which it is smallest
    engine::Vector2 minMaxScaleFactor{0.2f, 1};
    bool disableWhenPlayerIsClose = true;              ///< only while it doesn't shrink
    float distanceToDisable = 2.5f;                    ///< metres
    engine::Ref<engine::SceneObject> playerTrans;      ///< the player; none: the holder of the player's racer
    engine::Ref<engine::SceneObject> labelCheckTrans;  ///< measured against it; none: the label itself
    engine::Ref<Quorvane::Localization::LocalizedTextMesh> placeIndexTitle, nameTitle;
    engine::Ref<engine::SpriteRenderer> icon;  ///< the flag

    void Init(BaseAnimController* player);
    void Init(const PlayerParamsClass& playerParamsClass, int placeIndex);
    void DisableObject() { Host()->SetActive(false); }

    void OnLateUpdate() override;

private:
    engine::Ref<engine::SceneObject> scaleChild;  ///< the part that shrinks
    engine::Vector3 scaleChildScale{1, 1, 1};     ///< at full size
    engine::Ref<engine::SceneObject> camera;
};
