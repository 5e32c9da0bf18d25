/*
 * Draws one level tile and sends its clicks to the LevelSelectController. Init sets what stays the
 * same, such as index, picture, number and stars, and SetButtonState then switches the contents by
 * the level's state. The last state drawn is kept in buttonStateValue, which both spares needless
 * redraws and decides whether a click counts. A tile must therefore get its state after Init
 * before it reacts.
 */
#include "game/economy/menus/LevelSelectButton.h"

#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/levels/LevelSelectController.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

namespace UI::LevelSelect {

static void Show(const Ref<SceneObject>& content, bool isShown) {
    if (content) content->SetActive(isShown);
}

void LevelSelectButton::Init(int levelIndex, Sprite* sprite, bool isComingSoon, int starsReached) {
    index = levelIndex;
    itsComingSoon = isComingSoon;
    button->clicked.Subscribe(this, &LevelSelectButton::ButtonClicked);
    button->SetEnabled(!isComingSoon);
    Show(comingSoonContent, isComingSoon);
    if (starsContent) {
        starsContent->SetActive(!isComingSoon);
        // With three star objects and two stars reached, the first two are shown and the third is
        // hidden.
        for (int i = 0; i < int(starsObjects.size()); ++i) Show(starsObjects[i], i < starsReached);
    }
    if (levelImage && sprite) levelImage->sprite = sprite;
    if (!title) return;
    // Indexes start at 0 but the player counts from 1, so index 4 reads as 5.
    const std::string number = std::to_string(index + 1);
    if (auto* label = dynamic_cast<Quorvane::UI::Label*>(title.Get()))
        label->SetParameter(0, number);
    else
        title->SetText("LEVEL: " + number);
}

void LevelSelectButton::SetForceButtonState(bool isUnlocked, bool isUnlockedTemporary, bool isCompleted) {
    // Unknown equals neither Closed nor Open, so the comparison in SetButtonState can't return
    // early.
    buttonStateValue = Unknown;
    SetButtonState(isUnlocked, isUnlockedTemporary, isCompleted);
}

void LevelSelectButton::ShowComingSoon(bool isUnlocked) {
    // The picture and the lock may look open by choice of the scene, while unlockedContent still
    // follows the real state.
    const bool looksOpen = isUnlocked || hideLockedContentOnComingSoon;
    if (levelImage) levelImage->color = looksOpen ? unlockColor : lockedColor;
    Show(lockedContent, !looksOpen);
    Show(unlockedContent, isUnlocked);
    Show(tryContent, false);
    Show(videoUnlockContent, false);
    Show(levelCompletedContent, false);
}

void LevelSelectButton::SetButtonState(bool isUnlocked, bool isUnlockedTemporary, bool isCompleted) {
    // Leaves buttonStateValue untouched, so a level still to come stays Unknown and ButtonClicked
    // ignores it.
    if (itsComingSoon) return ShowComingSoon(isUnlocked);
    const bool isOpen = isUnlocked || isUnlockedTemporary;
    // Completion, or a temporary unlock that becomes a full one, leaves isOpen as it was and isn't
    // drawn here. SetForceButtonState is the way to show such changes.
    if (buttonStateValue == int(isOpen)) return;
    buttonStateValue = isOpen;
    // A level opened temporarily keeps the locked tint and lockedContent, but shows
    // unlockedContent too and can be clicked.
    if (levelImage) levelImage->color = isUnlocked ? unlockColor : lockedColor;
    // The controller is asked only for an unlocked level whose tile has content for the video.
    const bool needsVideo =
        isUnlocked && videoUnlockContent && LevelSelectController::Instance()->VideoIndexToUnlockLevel() == index;
    Show(lockedContent, !isUnlocked);
    Show(unlockedContent, isOpen && !needsVideo);
    Show(tryContent, !isOpen);
    Show(videoUnlockContent, needsVideo);
    Show(levelCompletedContent, isCompleted);
}

void LevelSelectButton::ButtonClicked() {
    if (buttonStateValue != Open) return;
    auto* levels = LevelSelectController::Instance();
    // The level that waits for a video starts the video instead, and ButtonClickedEvent isn't
    // raised for it.
    if (levels->VideoIndexToUnlockLevel() == index) return UnlockLevelByVideo();
    levels->ButtonLevel(index);
    ButtonClickedEvent.Raise();
}

void LevelSelectButton::UnlockLevelByVideo() {
    LevelSelectController::Instance()->UnlockLevelByVideo(index, false);
}

void LevelSelectButton::TryLevelByVideo() {
    LevelSelectController::Instance()->TryLevelByVideo(index);
}

DESCRIBE(LevelSelectButton, Component) {
    FIELDS(ButtonClickedEvent, title, button, levelImage, unlockColor, lockedColor, lockedContent, unlockedContent,
           comingSoonContent, tryContent, videoUnlockContent, levelCompletedContent, hideLockedContentOnComingSoon,
           starsContent, starsObjects);
    OPERATIONS(ButtonClicked, UnlockLevelByVideo, TryLevelByVideo);
}

}  // namespace UI::LevelSelect
