#pragma once
#include <vector>

#include "game/delivery/TrainGameManager.h"

namespace engine {
class UiText;
}

/// The board on which the player picks the wagon that a bought wagon upgrade adds.
class AddRailcarManager : public Utils::SceneSingleton<AddRailcarManager> {
public:
    engine::Ref<GuiRectAnim> addRailcarBoardAnim;    ///< the board of the new wagon only
    engine::Ref<engine::SceneObject> buttonsParent;  ///< one entry for each row of the unit catalogue
    /// Hints of the first pass over the levels; optional.
    engine::Ref<engine::SceneObject> objectToEnableAtLevel0, objectToEnableAtLevel1_firstOpen,
        objectToEnableAtLevel3_firstOpen;
    bool enableRaycastButtonOnImages = true;  ///< a unit's picture is a button too

    void ShowBoard();
    void HideBoard();
    void ButtonCancel();
    void ButtonAddRailcarClicked(int buttonIndex);

    void OnStart() override;

private:
    struct Entry {
        engine::Ref<engine::SceneObject> object, ownedGroup, lockedOverlay;
        engine::Ref<engine::UiText> ownedCount, lockedText;
    };

    void WireEntries();
    void WireUnit(int index, const TrainGameManager& game);
    static void ShowTexts(const Entry& entry, const TrainGameManager::RailcarInfo* info);
    void CallWhenPressed(engine::SceneObject* button, int index);
    void RefreshEntries();
    void ShowHints() const;

    std::vector<Entry> entries;
};
