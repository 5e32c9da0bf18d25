#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/core/flow/StoredValue.h"

/// On the first launches the player picks one of two characters, or of two vehicles where there are no characters.
/// Their buttons pulse until the screen is closed for good.
class CharacterFirstChooseScreen : public engine::Component {
public:
    engine::Ref<engine::SceneObject> buttonsParent;
    // The pulse
    float buttonsScaleStart = 1, buttonsScaleFactor = 0.066f;
    float buttonsScaleSpeed = 3;  ///< radians per second and button
    bool startGameplayOnClose = false;

    StoredValue CanShow{"CanShowCharacterFirstChooseScreen", true};  ///< it has never been closed

    void ShowPopup();
    void ClosePopup();

    void OnStart() override;
    void OnUpdate() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> buttonTrans;
    float animShift = 0;  ///< phase between neighbours, radians
    float animTime = 0;   ///< phase that all share, radians
};
