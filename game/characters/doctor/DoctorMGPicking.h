#pragma once
#include "game/characters/doctor/TreatmentGame.h"

/// Something is picked off the patient, who follows the tool with the eyes and blinks.
class DoctorMGPicking : public TreatmentGame {
public:
    engine::Ref<engine::SceneObject> eyelids;  ///< closed; optional
    engine::Ref<engine::SceneObject> eyes;     ///< the pupils; optional
    float eyeMovementFactor = 1;               ///< how far they go to each side, in local units

    void ShowMiniGame() override;
    void OnUpdate() override;

protected:
    void PickedUp(DoctorMiniGameTarget& target) override;
    void ShowProgress() override;

private:
    void LookAtTool() const;
    engine::Routine Blink();
};
