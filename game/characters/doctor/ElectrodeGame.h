#pragma once
#include "game/characters/doctor/TreatmentGame.h"

class AnimatedObject;
class AudioClipPlayer;

/// Electrodes are brought onto the patient's chest one after the other, under a heart trace that scrolls all the time.
/// Each target is an electrode, which follows the finger and charges on its spot.
class ElectrodeGame : public TreatmentGame {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    Refs<engine::SpriteRenderer> defLines;  ///< the pieces of the trace
    float defMaxX = 4;                      ///< where a piece goes back to the left, in local units
    float defDelta = 2.2f;                  ///< how far behind the next piece it then lies
    float defSpeed = 5;                     ///< to the right, a second
    engine::Ref<engine::Sprite> defLifeSignal, defNoLifeSignal;  ///< a heartbeat, and none

    engine::Ref<engine::SceneObject> defibrilattoStartPos;  ///< where the electrodes rest
    Refs<AnimatedObject> animatonsOnEndAction;              ///< the shock
    float defDelay = 0;                                     ///< seconds before the first electrode reacts
    engine::Ref<AudioClipPlayer> defibrilatorActiveAudio, electrodeActiveAudio, defibrilatorUseAudio, ekgAliveAudio;

    /// Scrolls the trace by one frame.
    void Defibrillator();
    /// One heartbeat on the trace.
    void DefSignal();

protected:
    /// Hides the electrodes until it is their turn.
    void PrepareElectrodes();
    /// One frame of the electrodes. False while they don't react yet.
    bool PlaceElectrodes();
    void ShowElectrodeOnRing() const;
    /// Beside each heartbeat that comes round after the win.
    virtual void Beep();

private:
    void BringNext();
    void MoveElectrode() const;
    void FixElectrode();
    void WrapLine(size_t index);
};
