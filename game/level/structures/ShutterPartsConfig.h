#pragma once
#include "engine/ui/UiImage.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"
#include "sdk/foundation/localization/Label.h"

class ShutterPart;

/// The shutter of a level: what happens to struck parts, what falls for want of support, and the bar on the screen that
/// shows how much still stands.
class ShutterPartsConfig : public Utils::SceneSingleton<ShutterPartsConfig> {
public:
    enum class ShutterCollisionState : int32_t {
        disableObject,  ///< a struck part vanishes
        enableRigid     ///< it falls
    };

    Refs<ShutterPart> sceneShutterParts;
    engine::Ref<engine::UiImage> completionBar;       ///< none: the one on the object "CompletionBar"
    engine::Ref<Quorvane::UI::Label> completionText;  ///< none: the one below the bar
    float hardDisableMinSpeed = 10;                   ///< metres per second above which struck parts vanish

    bool allowDisable = true;  ///< until the vehicle was seen slower once
    bool waitForFirstCollision = true;

    /// Each question slows a fast vehicle by a tenth.
    ShutterCollisionState CurrentState();
    bool HardDisable() { return CurrentState() == ShutterCollisionState::disableObject; }
    /// The share of parts that stand.
    float GetCompletionFactor() const;
    void UpdateCopletionBar();
    void DetectUnsupportedParts(bool allowActivationConnectedParts);
    void ReportFirstCollisionWithPlayerIfNeed();

    void OnStart() override;

private:
    engine::Routine DetectUnsupportedPartsAfter(double seconds);
    engine::Routine DetectUnsupportedPartsCor();

    uint64_t lastUpdateCopletionBarFrameCount = ~0ull;
};
