#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class Button;
class Sprite;
class UiImage;
class UiText;
}  // namespace engine

namespace UI::LevelSelect {

/// A level on the level board: its picture, number and stars, and whether it can be played.
class LevelSelectButton : public engine::Component {
public:
    engine::SceneEvent<> ButtonClickedEvent;  ///< a tap has chosen a level
    engine::Ref<engine::UiText> title;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::UiImage> levelImage;
    engine::Color unlockColor{1, 1, 1, 1}, lockedColor{0.35f, 0.35f, 0.35f, 1};  ///< tints of the picture
    engine::Ref<engine::SceneObject> lockedContent, unlockedContent;
    engine::Ref<engine::SceneObject> comingSoonContent, tryContent, videoUnlockContent, levelCompletedContent;
    bool hideLockedContentOnComingSoon = false;
    engine::Ref<engine::SceneObject> starsContent;
    std::vector<engine::Ref<engine::SceneObject>> starsObjects;

    int Index() const { return index; }

    void Init(int levelIndex, engine::Sprite* sprite, bool isComingSoon, int starsReached);
    /// Changes a level's contents only when it opens or closes.
    void SetButtonState(bool isUnlocked, bool isUnlockedTemporary, bool isCompleted);
    void SetForceButtonState(bool isUnlocked, bool isUnlockedTemporary, bool isCompleted);

    void ButtonClicked();
    void UnlockLevelByVideo();
    void TryLevelByVideo();

private:
    DESCRIBED;

    enum State { Unknown = -1, Closed, Open };

    void ShowComingSoon(bool isUnlocked);

    int index = 0;
    int buttonStateValue = Unknown;
    bool itsComingSoon = false;
};

}  // namespace UI::LevelSelect
