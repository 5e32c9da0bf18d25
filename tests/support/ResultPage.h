/*
 * Describes a result page and a points engine as JSON, adds them to the small economy's scene,
 * opens it and starts a run. The fields of the struct are read when Open is called, so they must
 * be set before it. End closes the run through the game manager, and Page and Points then reach
 * the components for the test to press or read.
 */
#pragma once
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "tests/support/SmallEconomy.h"

/// The small economy with a points engine and a result page, on which a needle hangs if wanted:
/// `EarningRun().Open(); ... EarningRun::End(); Page().ButtonGet();`
struct EarningRun {
    MultiProject::MultiProjectTypeEnum edition = Edition02;
    // The needle object is in the scene either way; this decides whether the page refers to it.
    bool hasNeedle = false;  ///< on the result page
    std::string needle;      ///< more fields of the needle
    std::string points;      ///< more fields of the points engine
    std::string levels = MainScene().levels;

    void Open() const {
        SmallEconomy economy;
        economy.scene.edition = edition;
        economy.scene.levels = levels;
        // References such as "#Get" name objects of this same text, so a panel and its references
        // must be renamed together.
        economy.objects = R"({"name": "Points", "components": [{"type": "PointsManager",
            "pointsToCoinsFactor": [50, 100, 100, 10, 1, 2, 1, 20, 5, 0],
            "enabledPointsType": [true, true, true, true, true, true, true, true, false, false])" +
                          After(points) +
                          R"(}]}, {"name": "Canvas", "components": [{"type": "Canvas"}], "children": [)" +
                          Panel("Get") + Panel("Video") + Panel("Continue") + Panel("NextLevel") + Panel("Reward") +
                          Panel("Bonus") + Panel("Gems") + Panel("Best") + Panel("Title") + R"(
            {"name": "Needle", "components": [{"type": "MultiplierIndicator")" +
                          After(needle) + R"(}]},
            {"name": "Page", "components": [{"type": "ResultScreenManager",
                "buttons": {"getButtonAnim": "#Get", "getButtonTxt": ["#Get"], "continueButtonAnim": "#Continue"},
                "nextLevel": {"nextLevelButtonAnim": "#NextLevel"},
                "outcome": {"titleTxt": "#Title"},
                "sums": {"rewardAnim": "#Reward", "rewardTxt": "#Reward", "bonusAnim": "#Bonus", "bonusTxt": "#Bonus",
                    "rewardGemsAnim": "#Gems", "rewardGemsTxt": "#Gems", "highscoreTxt": "#Best"},
                "video": {"videoButtonAnim": "#Video", "videoRewardTxt": "#Video")" +
                          (hasNeedle ? R"(, "multiplierIndicator": "#Needle")" : "") + "}}]}]}";
        economy.Open();
        GameManager::Instance()->StartGameplay();
    }
    /// The result page opens.
    static void End() { GameManager::Instance()->EndGameplay(); }

private:
    // The text ends in a comma, so another object has to follow each panel. A panel has both an
    // animation and a text, which lets one name such as "#Bonus" fill bonusAnim and bonusTxt.
    static std::string Panel(const std::string& name) {
        return R"({"name": ")" + name +
               R"(", "rect": {}, "components": [{"type": "GuiRectAnim"}, {"type": "UiText"}]},)";
    }
    // Brings its own leading comma: `"a": 1` becomes `, "a": 1`, while empty text adds nothing and
    // the JSON stays valid.
    static std::string After(const std::string& more) { return more.empty() ? "" : ", " + more; }
};

// Dereferences the instance at once, so the scene must be open.
inline ResultScreenManager& Page() {
    return *ResultScreenManager::Instance();
}
inline PointsManager& Points() {
    return *PointsManager::Instance();
}
