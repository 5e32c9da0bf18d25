#pragma once
#include "engine/scene/Component.h"

/// Slows the game and gives the time back, both in real time.
class SlowMotionZone : public engine::Component {
public:
    bool slowMoEnabled = false;

    virtual void EnableSlowMotion();
    virtual void DisableSlowMotion();

    /// Slows the game to a time scale, keeps it there for so many seconds of real time and gives the time back.
    static engine::Routine SlowDown(float seconds, float timeScale);
    /// The two halves of that, for those who have something to do in between.
    static engine::Routine KeepSlow(float seconds, float timeScale);
    static engine::Routine GiveTimeBack(float perSecond = 15, float low = 0.2f);
    /// Slows the game at once for so many seconds of real time, against whoever else changes the time scale.
    static engine::Routine HoldTimeScale(float seconds, float timeScale);

protected:
    /// The level is decided: no more slowing, and time comes back slowly.
    virtual bool IsOver() const = 0;
    /// The slowest time scale.
    virtual float Floor() const { return 0.2f; }
    /// Where time comes back from at least, however slow others made it.
    virtual float LeastOnReturn() const { return 0; }

    /// One frame on the way of the time scale, which goes so far in a second.
    static float MoveTimeScale(float scale, float perSecond, float low);

private:
    void ChangeTo(engine::Routine ramp, const char* name);
    engine::Routine EnableSloMoCor();
};
