/*
 * Carries one state through its time, its fade and its end. Move only marks the end of a clip, and
 * the player calls RunOut after the last pose has been written. Start takes a time that was set
 * while stopped; otherwise it begins at the end the speed runs away from.
 */
#include "engine/animation/ClipPlayer.h"

namespace engine {

/// Frames rarely add up to a clip's length exactly.
static constexpr double Rounding = 1e-5;

void ClipState::SetTime(float seconds) {
    time = seconds;
    startIsWritten = !enabled;
}

void ClipState::SetWeight(float now) {
    weight = now;
    fade = {};
}

WrapMode ClipState::Wrap() const {
    if (wrap != WrapMode::Default) return wrap;
    if (player->wrap != WrapMode::Default) return player->wrap;
    return clip && clip->wrap != WrapMode::Default ? clip->wrap : WrapMode::Once;
}

void ClipState::Start() {
    if (!startIsWritten) time = speed < 0 ? Length() : 0;
    SetWeight(0);
    startIsWritten = isAtEnd = false;
    enabled = isFresh = true;
}

void ClipState::Stop() {
    // RunOut alone leaves the time at the end; a stop rewinds as well.
    RunOut();
    time = 0;
}

void ClipState::RunOut() {
    SetWeight(0);
    enabled = isAtEnd = startIsWritten = false;
}

void ClipState::FadeTo(float goal, float seconds, bool stops) {
    // A fade that stops runs even if the weight is already at its goal, or the state would never
    // be stopped.
    fade = {goal, seconds, stops || weight != goal, stops};
    if (seconds <= 0) MoveFade(0);
}

void ClipState::MoveFade(double seconds) {
    if (!fade.isOn) return;
    if (seconds < fade.seconds) {
        // Dividing by the time left keeps the fade linear: from 0 to 1 with 0.3 s left, two steps
        // of 0.1 s each add a third.
        weight += (fade.goal - weight) * float(seconds / fade.seconds);
        fade.seconds -= seconds;
    } else {
        // Read first, because SetWeight clears the fade.
        const bool stops = fade.stops;
        SetWeight(fade.goal);
        if (stops) Stop();
    }
}

void ClipState::Move(double seconds) {
    time += seconds * speed;
    if (Wrap() != WrapMode::Once) return;
    const double length = Length();
    isAtEnd = speed > 0 ? time >= length - Rounding : speed < 0 && time <= Rounding;
    if (isAtEnd) time = speed > 0 ? length : 0;
}

double ClipState::TimeLeft() const {
    constexpr double forever = std::numeric_limits<double>::infinity();
    const double untilFaded = fade.isOn && fade.stops ? fade.seconds : forever;
    if (Wrap() != WrapMode::Once || speed == 0) return untilFaded;
    const double way = speed > 0 ? Length() - time : time;
    return std::min(untilFaded, std::max(0.0, way / std::abs(speed)));
}

}  // namespace engine
