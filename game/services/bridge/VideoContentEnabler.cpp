/*
 * Switches between two groups of objects while it polls for a video. Starting shows the waiting
 * group, and the first update that finds a video available changes to the other group and ends the
 * polling. Both steps can be called from outside or follow the component's own enabling and
 * disabling.
 */
#include "game/services/bridge/VideoContentEnabler.h"

#include "engine/core/Clock.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

namespace Utils::UI {

void VideoContentEnabler::StartCheckingVideo() {
    if (videoType == TQPluginsBinding::BonusType::none) return HideVideoContent();
    SetObjects(videoContents, true);
    SetObjects(hideWhenLoading, false);
    checkingVideo = true;
    // Due at once, so the next update already asks instead of waiting for an interval.
    videoCacheTime = Clock::UnscaledTime();
}

void VideoContentEnabler::HideVideoContent() {
    checkingVideo = false;
    SetObjects(videoContents, false);
    SetObjects(hideWhenLoading, true);
}

void VideoContentEnabler::SetObjects(const Objects& objects, bool state) {
    isSwitching = true;  // its own object may be among them
    SetAllActive(objects, state);
    isSwitching = false;
}

void VideoContentEnabler::OnEnable() {
    // Ignored during SetObjects; otherwise switching a group that holds this object would start or
    // stop the check halfway through.
    if (showOnEnableDisable && !isSwitching) StartCheckingVideo();
}
void VideoContentEnabler::OnDisable() {
    if (showOnEnableDisable && !isSwitching) HideVideoContent();
}

void VideoContentEnabler::OnUpdate() {
    if (!checkingVideo || Clock::UnscaledTime() < videoCacheTime) return;
    if (TQPluginsBinding::IsVideoAvailable(videoType))
        HideVideoContent();
    else
        videoCacheTime = Clock::UnscaledTime() + videoCacheInterval;
}

DESCRIBE(VideoContentEnabler, Component) {
    FIELDS(showOnEnableDisable, videoContents, hideWhenLoading, videoType, videoCacheInterval);
    OPERATIONS(StartCheckingVideo, HideVideoContent);
}

}  // namespace Utils::UI
