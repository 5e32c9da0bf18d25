#pragma once
#include <vector>

#include "engine/ui/PointerEvent.h"
#include "game/characters/roster/OutfitManager.h"
#include "game/economy/roster/NewCarCounterManager.h"

/// The rectangle on a page of the store behind which the selected model stands: turns the camera around it, by itself
/// and by dragging, and shows the side on which the player changes something. Degrees and seconds.
class StorePreviewCameraRotate : public engine::Component {
public:
    using CarSettings = NewCarCounterManager::CarSettings;
    using OutfitItemParameters = Game::Character::Outfit::OutfitManager::OutfitItemParameters;

    /// From where things of one group are seen best.
    struct CameraPredefiniteRotation {
        OutfitEnums::OutfitGroupEnum outfitGroupEnum = OutfitEnums::OutfitGroupEnum::head;
        engine::Vector3 cameraRotation;
    };

    static constexpr const char *AxisHorizontalName = "Mouse X", *AxisVerticalName = "Mouse Y";

    static inline engine::Static<bool> AllowRotateInput{true};  ///< all previews turn by themselves

    engine::Ref<engine::SceneObject> cameraRotatePivot;
    bool rotationInverted = false;       ///< not for horizontal drags
    float rotationSpeed = 20;            ///< by itself
    float inputSensitivity = 500;        ///< speed for each unit of the pointer's movement
    float inputDirectionSpeed = 5;       ///< how fast the drag counts
    float inputDownTransitionSpeed = 8;  ///< how fast the speed follows it
    float inputUpTransitionRevert = 2;   ///< and how fast it goes back afterwards
    bool allowDownUp = false;            ///< vertical drags tilt the pivot
    engine::Vector2 downUpLimits{-10, 45};
    std::vector<CameraPredefiniteRotation> cameraPredefiniteRotations;

    float InputSensitivity() const { return inputSensitivity; }

    void BeforeSelectedCarEvent(const CarSettings&) { ignorePredefiniteRotation = true; }
    void SelectedCarEvent(const CarSettings&) { ignorePredefiniteRotation = false; }
    void OutfitItemSelected(const OutfitItemParameters& outfitItem, bool state);

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

private:
    /// By itself.
    float OwnSpeed() const;
    void Turn();
    void Tilt();
    engine::Routine DoCameraPredefiniteRotation(engine::Vector3 target);

    float inputDirection = 0;  ///< the drag, smoothed
    float currentSpeed = 0, currentSpeedY = 0;
    bool isTouching = false;  ///< a drag that began on the rectangle goes on
    bool isInPredefiniteRotation = false, ignorePredefiniteRotation = false;
    int lastPredefiniteOutfitGroupEnumValue = -1;
};
