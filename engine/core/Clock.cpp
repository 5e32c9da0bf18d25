/*
 * Moves game time, real time and the calendar, each by its own rule. For a frame, BeginFrame adds
 * a capped and scaled length to game time; BeginStep then lets physics catch up in fixed steps
 * until it returns false, and meanwhile FrameTime and Time answer with step values. Real time is
 * read from the steady clock or, by hand, from a counter that the loop moves. A calendar date,
 * once set, runs on with real time. Atomics and a mutex cover what other threads read; the frame
 * values have no guard.
 */
#include "engine/core/Clock.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <mutex>

#include "engine/core/World.h"

namespace engine {

namespace {
using Steady = std::chrono::steady_clock;
// After a stall of 0.5 s the game moves on by 0.1 s only, so at scale 1 physics has about 5 steps
// to catch up instead of 25.
constexpr float LongestFrame = 0.1f;

struct Times {
    float frame = 0, unscaled = 0, duration = 0, smooth = 0;
    double time = 0, unscaledTime = 0, levelStart = 0;
    double steps = 0;  ///< game time that physics has lived through
    bool inStep = false;
    float scale = 1, nextScale = 1;
    int rate = 60;
};
Times times;
std::atomic<uint64_t> frames{0};

std::atomic<bool> byHand{false};
std::atomic<double> handTime{0};
std::atomic<Steady::rep> start{Steady::now().time_since_epoch().count()};

std::mutex calendarLock;
struct Calendar {
    bool isSet = false, zoneIsSet = false;
    DateTime atSetting;
    double realTime = 0;
    int16_t zone = 0;
} calendar;
}  // namespace

float Clock::FrameTime() {
    return times.inStep ? StepTime() : times.frame;
}
float Clock::UnscaledFrameTime() {
    return times.unscaled;
}
float Clock::FrameDuration() {
    return times.duration;
}
float Clock::SmoothFrameTime() {
    return times.smooth;
}
double Clock::Time() {
    return times.inStep ? times.steps : times.time;
}
double Clock::UnscaledTime() {
    return times.unscaledTime;
}
double Clock::LevelTime() {
    return std::max(Time() - times.levelStart, 0.0);
}
uint64_t Clock::FrameCount() {
    return frames;
}
float Clock::TimeScale() {
    return times.nextScale;
}
void Clock::SetTimeScale(float scale) {
    times.nextScale = scale > 0 ? scale : 0;
}
int Clock::FrameRate() {
    return times.rate;
}
void Clock::SetFrameRate(int rate) {
    times.rate = std::clamp(rate, 5, 120);
}

double Clock::RealTime() {
    if (byHand) return handTime;
    return std::chrono::duration<double>(Steady::now().time_since_epoch() - Steady::duration(start.load())).count();
}

void Clock::ByHand(bool on) {
    // Read before the switch, so that real time goes on by hand from where it stood.
    handTime = RealTime();
    byHand = on;
}
bool Clock::IsByHand() {
    return byHand;
}

void Clock::SetUtc(DateTime now) {
    std::lock_guard guard(calendarLock);
    calendar.isSet = true;
    calendar.atSetting = now;
    calendar.realTime = RealTime();
}

void Clock::SetZone(double hours) {
    std::lock_guard guard(calendarLock);
    calendar.zoneIsSet = true;
    calendar.zone = int16_t(hours * 60);
}

DateTime Clock::UtcNow() {
    std::lock_guard guard(calendarLock);
    if (calendar.isSet) return calendar.atSetting + TimeSpan::Seconds(RealTime() - calendar.realTime);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return {DateTime::UnixStart + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100};
}

DateTime Clock::LocalNow() {
    // Must come before the lock below: UtcNow takes the same mutex, and a thread cannot lock it
    // twice.
    DateTime now = UtcNow();
    int16_t zone;
    {
        std::lock_guard guard(calendarLock);
        zone = calendar.zone;
        if (!calendar.zoneIsSet) {
            const std::time_t seconds = std::time_t(now.UnixSeconds());
            std::tm local{};
            localtime_r(&seconds, &local);
            zone = int16_t(local.tm_gmtoff / 60);
        }
    }
    return {now.ticks + zone * 60 * TimeSpan::PerSecond, zone};
}

void Clock::PassBetweenFrames(double seconds) {
    if (byHand) handTime = handTime + seconds;
}

void Clock::BeginFrame(double seconds) {
    PassBetweenFrames(seconds);
    ++frames;
    times.scale = times.nextScale;
    times.duration = float(seconds);
    times.unscaled = std::min(float(seconds), LongestFrame);
    times.frame = times.unscaled * times.scale;
    times.time += times.frame;
    times.unscaledTime += times.unscaled;
    // Each frame moves the mean a fifth of the way: 0.02 followed by a frame of 0.03 gives 0.022.
    times.smooth = frames == 1 || times.smooth == 0 ? times.frame : times.smooth + (times.frame - times.smooth) * 0.2f;
}

bool Clock::BeginStep() {
    constexpr double rounding = 1e-6;
    // From zero, a frame of 0.05 s gives steps to 0.02 and 0.04; the remaining 0.01 s waits for
    // the next frame. The margin keeps rounding from delaying a step that is due.
    times.inStep = times.steps + StepTime() <= times.time + rounding;
    if (times.inStep) times.steps += StepTime();
    return times.inStep;
}

void Clock::EndSteps() {
    times.inStep = false;
}
bool Clock::IsInStep() {
    return times.inStep;
}
void Clock::BeginLevel() {
    times.levelStart = times.time;
}

void Clock::Restart() {
    // Taken while the old real time still counts, and before the lock that UtcNow needs itself. A
    // date that was set goes on from here.
    const DateTime now = UtcNow();
    std::lock_guard guard(calendarLock);
    times = {};
    frames = 0;
    handTime = 0;
    start = Steady::now().time_since_epoch().count();
    calendar.atSetting = now;  // the phone's calendar runs on
    calendar.realTime = 0;
}

static void ForgetCalendar() {
    std::lock_guard guard(calendarLock);
    calendar = {};
}
RESTART_HOOK(RestartStage::NewPhone, ForgetCalendar);

}  // namespace engine
