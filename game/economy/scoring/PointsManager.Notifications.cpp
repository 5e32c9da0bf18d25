/*
 * Shows scores one at a time in a shared panel and pays them to the result page.
 * ShowPointsNotification queues a score and starts the ShowNotifications routine unless it already
 * runs. The routine empties the queue and merges neighbours of one kind; a sum is paid after its
 * display, or at once when it may be skipped. SetSpeedUp changes the pace and the skipping even
 * while the routine runs.
 */
#include "game/economy/scoring/PointsManager.h"
#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/result/MissionEditions.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;

std::string PointsManager::PointLabelString(PointsType pointType, bool upperCase) const {
    const std::string label =
        Utils::Localizations::LocalizeString::GetLocalizeOrReplaceKey(pointTypeLabelsKeys[size_t(pointType)]);
    return upperCase ? Upper(label) : label;
}

void PointsManager::ShowPointsNotification(PointsType pointsType, int txtVal) {
    const bool hasOwnDisplay =
        pointsType == PointsType::airTime || pointsType == PointsType::hit || pointsType == PointsType::drift;
    // Streaks and hits have displays of their own and are paid elsewhere, so they must stay out of
    // this queue.
    if (!Scores(pointsType) || hasOwnDisplay || txtVal == 0) return;
    pointsNotificationQueue.push_back({pointsType, txtVal});
    if (pointsNotificationCorutineRunning) return;
    pointsNotificationCorutineRunning = true;
    currentPointsMultiplier = 1;
    StartRoutine(ShowNotifications(), "ShowNotifications");
}

/// One after another; a row of the same kind grows into one, of which only the final sum is paid.
Routine PointsManager::ShowNotifications() {
    float pace = 1;
    if (!ProjectTypeHelper::Is(MissionEditions)) {
        // Waiting for the end of the frame lets a win set later in this frame still count; a pace
        // of 0.15 cuts a display of 2 seconds to 0.3.
        co_await EndOfFrame();
        if (GameManager::win) pace = 0.15f;
    }
    while (!pointsNotificationQueue.empty()) {
        const PointsNotification next = pointsNotificationQueue.front();
        pointsNotificationQueue.pop_front();
        currentShownNotificationType = next.pointsType;
        // Three notices of 500 in a row show 500, 1000 and 1500, and 1500 is paid once.
        const int points = next.txtVal * currentPointsMultiplier;
        if (CanSkip(next.pointsType)) {
            currentPointsMultiplier = 1;
            AddToPage(points);
            continue;
        }
        ShowNotification(next.pointsType, points);
        const double end = Clock::Time() + pace * (!speedUp ? 2 : itsFromSkip ? 0.5 : 1);
        // At normal pace a display lasts 2 seconds, less 0.66 for each queued notice: 0.68 with
        // two waiting. An empty queue keeps it waiting, so a late notice of the same kind can
        // still join.
        do co_await NextFrame();
        while (NextIsAnother(next.pointsType) && Clock::Time() < end - 0.66 * double(pointsNotificationQueue.size()));
        if (!NextIsAnother(next.pointsType)) {
            ++currentPointsMultiplier;
            continue;
        }
        AddToPage(points);
        if (notificationAnim) notificationAnim->Hide();
        PlaySfx(SfxManager::ClipType::pointsHide);
        currentPointsMultiplier = 1;
        co_await RealSeconds(0.25 * pace);
    }
    // Nothing suspends between the last check of the queue and this line, so a later notice finds
    // the flag down and starts the routine anew.
    pointsNotificationCorutineRunning = false;
    currentShownNotificationType = PointsType::none;
}

bool PointsManager::CanSkip(PointsType type) const {
    return itsFromSkip || (allowSkipNotifications &&
                           std::ranges::find(notSkippablePointsTypes, type) == notSkippablePointsTypes.end());
}

/// Or none waits.
bool PointsManager::NextIsAnother(PointsType type) const {
    return pointsNotificationQueue.empty() || pointsNotificationQueue.front().pointsType != type;
}

void PointsManager::ShowNotification(PointsType type, int points) const {
    std::string label = PointLabelString(type, true);
    if (currentPointsMultiplier > 1) label += " x" + std::to_string(currentPointsMultiplier);
    if (notificationTxtLabel) notificationTxtLabel->SetText(label);
    if (notificationTxtValue) notificationTxtValue->SetText(ToText(points, stringForamt));
    if (notificationAnim) notificationAnim->Show();
    PlaySfx(SfxManager::ClipType::pointsShow);
}

void PointsManager::SetSpeedUp(bool state, bool skipNotifications, bool fromSkip) {
    speedUp = state;
    if (state) {
        allowSkipNotifications = skipNotifications;
        itsFromSkip = fromSkip;
    }
    // Scaling the speed stored at the start, not the current one, keeps repeated calls from adding
    // up.
    if (notificationAnim) notificationAnim->speed = notificationAnimSpeed * (state ? 4.5f : 1);
}
