#pragma once
#include "game/characters/doctor/MiniGameBase.h"

/// The tool is moved over the patient and treats whatever comes near it, several targets at a time.
/// A target that it leaves keeps its progress.
class TreatmentGame : public MiniGameBase {
public:
    Targets currTargets;                           ///< under treatment
    engine::Ref<DoctorMiniGameTarget> lastTarget;  ///< the latest of them

    // For scene editing, and for scenes to call
    /// Takes all targets below the game's object.
    void GetGameTargets();
    void DisableTargets();
    void ShowMask() { ShowTreated(true); }
    void HideMask() { ShowTreated(false); }
    /// All markers on or all off, by chance.
    void ToggleMarker();

    void OnUpdate() override;

protected:
    /// One frame of treatment with everything near the tool.
    void SweepTargets();
    virtual void PickedUp(DoctorMiniGameTarget& target) { (void)target; }
    virtual void ShowProgress() { ShowOnRing(CurrentProgress()); }
    /// The mean of what is under treatment; 0 when nothing is.
    float CurrentProgress() const { return currTargets.empty() ? 0 : CalculateProgress(currTargets); }

private:
    void ShowTreated(bool on) const;
    float DistanceToTool(const DoctorMiniGameTarget& target) const;
    bool IsLost(const DoctorMiniGameTarget* target) const;
    void PickUpTargets();
    void TreatTargets();
};
