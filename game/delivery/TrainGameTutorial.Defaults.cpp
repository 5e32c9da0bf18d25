/*
 * Supplies the built-in content of the lessons: texts, captions, button widths, coins and free
 * upgrades. The constructor spreads each row of one table over parallel lists, which the board
 * code later reads by the number of the step. The row order is therefore the numbering of the
 * steps, and a row put in between would shift the content of the steps after it.
 */
#include "game/delivery/TrainGameTutorial.h"

namespace {

struct StepDefaults {
    const char *message = "", *label = "", *button = "";
    // At 0 the board shows no button, so such a step has to be closed in another way.
    float buttonWidth = 0;
    bool autoNext = false;
    int coinsAtEnd = 0;
    // Minus one stands for no upgrade, since 0 is an upgrade of its own, as in the low-speed rows.
    int freeUpgrade = -1;
};
constexpr StepDefaults Defaults[] = {
    {"train_tutorial_welcome", "tutorial_label", "ok", 190, true},
    {"train_tutorial_get100", "tutorial_label", "$100", 360, false, 100},
    {"train_tutorial_buy_a_hopper", "tutorial_label", "", 0, true},
    {"train_tutorial_select_a_hopper", "tutorial_label"},
    {"train_tutorial_buy_second_hopper", "tutorial_label"},
    {"train_tutorial_low_speed", "tutorial_label", "", 0, false, 0, 0},
    {"train_tutorial_next_level", "congratulations", "next_level", 490},
    {"train_tutorial_completed_level2", "congratulations", "next_level", 490},
    {"train_tutorial_completed_level3", "congratulations", "next_level", 490},
    {"train_tutorial_low_speed2", "tutorial_label", "", 0, false, 0, 0},
    {"train_tutorial_buy_a_flatcar", "tutorial_label"},
    {"train_tutorial_completed_level4", "congratulations", "next_level", 490},
    {"train_tutorial_completed_level5", "congratulations", "next_level", 490},
    {"train_tutorial_completed_level6", "congratulations", "next_level", 490},
    {"train_tutorial_bonus", "tutorial_label", "", 0, false, 0, 2},
    {"train_tutorial_get250", "tutorial_label", "$250", 360, true, 250},
    {"", "feedback"},
    {},
    {"train_tutorial_completed_level_universal", "congratulations", "next_level", 490},
    {"train_tutorial_buy_a_container_car", "tutorial_label", "", 0, false, 0, 1},
    {"train_tutorial_level3_detach_unused_hoppers_intro", "tutorial_label", "ok", 190, true},
    {"train_tutorial_level3_detach_unused_hoppers_manage_train", "tutorial_label", "", 0, true},
    {"", "tutorial_label", "", 0, true},
    {"", "tutorial_label"},
    {"", "congratulations"},
};

}  // namespace

TrainGameTutorial::TrainGameTutorial() {
    for (const StepDefaults& step : Defaults) {
        tutorialStepsMessageLocalizationKey.push_back(step.message);
        tutorialStepsLabelTxt.push_back(step.label);
        tutorialStepsButtonTxt.push_back(step.button);
        tutorialStepsButtonWidth.push_back(step.buttonWidth);
        tutorialAutoNextStep.push_back(step.autoNext);
        // The rows have no value for this; the zero keeps the list as long as the others, so one
        // index fits them all.
        addCoinsAtStepStart.push_back(0);
        addCoinsAtStepEnd.push_back(step.coinsAtEnd);
        setUpgradeForFreeAtStepStart.push_back(step.freeUpgrade);
    }
}
