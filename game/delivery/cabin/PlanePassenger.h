#pragma once
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Sprite;
class UiImage;
class UiText;
}  // namespace engine

/// One seat of the cabin with its passenger, who asks for services and shows how he feels.
class PlanePassenger : public engine::Component {
public:
    enum class SlotState : int32_t { SlotOnly, ChairEmpty, ChairFull };
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    int id = -1;                     ///< seat
    bool isActivePassenger = false;  ///< somebody sits here on this leg
    bool hasNeed = false;
    bool needPending = false;  ///< being served: it no longer counts down
    std::string currentNeed;
    int currentNeedID = 0;
    engine::Ref<engine::UiImage> currentNeedIcon;
    float totalNeedDuration = 0, timeRemaining = 0;  ///< seconds
    engine::Ref<engine::UiImage> currentNeedTimerFill, currentNeedTimerBg;
    engine::Color currentBgColor;
    engine::Color currentNeedTimerBarColor100percent{0, 1, 0, 1};
    engine::Color currentNeedTimerBarColor50percent{1, 0.92156863f, 0.015686275f, 1};
    engine::Color currentNeedTimerBarColor0percent{1, 0, 0, 1};
    int rewardForCurrentNeed = 0;
    int defaultEmojiIndex = 5;                                         ///< mood at the start
    Objects currentEmoji;                                              ///< moods from worst to best
    Objects emojiOnNeedStart, emojiOnNeedResolved, emojiOnNeedFailed;  ///< by need
    int satisfiedNeedsCount = 0, failedNeedsCount = 0;
    int currentEmojiIndex = -1;
    engine::Ref<engine::SceneObject> popupRoot;  ///< bubble with the need
    engine::Ref<engine::UiText> needLabel;
    engine::Ref<engine::Button> serveButton;
    engine::Ref<engine::SceneObject> slotObject, enabledSeatObject, passengerObject;

    void Bind(int assignedId);
    void InitOnFlightStart(SlotState slotState);
    void ShowNeedUI(int needID, const std::string& needName, float duration, int reward, engine::Sprite* needSprite);
    void HideNeedUI();
    void OnNeedStarted(int needID);
    void OnNeedResolved();
    void OnNeedFailed();
    void OnClickServe();

    float TimeRemaining() const { return timeRemaining; }
    void SetTimeRemaining(float seconds);
    /// A need that waits for somebody to serve it.
    bool IsWaiting() const { return isActivePassenger && hasNeed && !needPending; }

private:
    engine::Color BarColor(float share) const;
    void ResetMood();
    void ShowMood(int index);
    void UpdateMood() { ShowMood(satisfiedNeedsCount + defaultEmojiIndex - failedNeedsCount); }
    /// False when there is no such icon.
    bool ShowReaction(const Objects& icons, int needID);
    void HideIcons();
};
