#pragma once
#include "game/characters/doctor/MiniGameBase.h"

class AnimatedObject;
class AudioClipPlayer;

/// Things are taken out of the patient one after the other. The tool carries each to a tray.
class DoctorMGSurgery : public MiniGameBase {
public:
    engine::Ref<DoctorMiniGameTarget> lastTarget;                   ///< the one being worked on
    std::vector<engine::Ref<AnimatedObject>> animatonsOnEndAction;  ///< start whenever something is out
    engine::Ref<AudioClipPlayer> takeThingsAudio;
    float defDelay = 0.2f;                                      ///< seconds before the first thing can be taken
    int toolDefaultSortingLayer = 22;                           ///< what the tool carries is drawn just behind it
    engine::Ref<engine::SceneObject> minPosStuff, maxPosStuff;  ///< corners of the tray
    engine::Ref<engine::SceneObject> moveOnWinTran;             ///< optional
    engine::Vector3 moveOnWinOffset;                            ///< metres
    bool blockUpdate = false;                                   ///< the tool is carrying something

    /// With a soft start and stop.
    void MoveTo(engine::SceneObject* node, const engine::Vector3& endPos, float duration);

    void MiniGameWin() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void ChooseNext();
    void Extract();
    void TakeOut();
    void ShowProgress() const;
    engine::Routine CarryToTray(engine::Ref<engine::SceneObject> item);
};
