#pragma once
#include <vector>

#include "engine/scene/Component.h"

class GuiImageAnim;

/// The suitcase on the driving screen that fills while a stop unloads, then flies onto the result page. On real time.
class TrainResultPageSuitcase : public engine::Component {
public:
    engine::Ref<engine::SceneObject> targetSuitcaseTrans;  ///< its place on the page
    std::vector<engine::Ref<GuiImageAnim>> cashStates;     ///< bank notes: one more for each payment
    float moveTowardSpeed = 1000;                          ///< canvas units per second
    float scaleLerpSpeed = 1.5f;                           ///< per second

    engine::Ref<GuiImageAnim> guiImageAnim;
    engine::Vector3 pos0, sca0;  ///< on the driving screen
    int currentCoins = 0;        ///< of this stop
    bool initialised = false;

    void Show();
    void AddCoins(int val, bool showAnim);
    void StartAnim();
    void Hide();

    void OnUpdate() override;

private:
    void Init();
    void ShowOnPage(bool on) const;

    bool isMoving = false;
};
