#pragma once
#include <string>

#include "engine/scene/Scenes.h"
#include "engine/storage/Resources.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/racing/track_race/ReviveController.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"

/// The main scene with an empty board in every slot, the managers that a run needs and its level scenes, as files:
/// reloading works as in the game. Fields are texts as scene files have them.
struct MainScene {
    MultiProject::MultiProjectTypeEnum edition = Edition00;
    std::string game;  ///< more fields of the GameManager: `"ENABLE_OFFLINE_CHECKER": true`
    std::string controller = R"("loopLevels": true)";
    std::string levels = R"({"sceneName": "Level01", "prefsID": 1}, {"sceneName": "Level02", "prefsID": 2})";
    std::string components;  ///< more managers beside the others
    std::string objects;     ///< more objects

    static void ProvideScene(const std::string& name, const std::string& objects) {
        engine::Resources::Provide("Scenes/" + name + ".json",
                                   R"({"scene": ")" + name + R"(", "objects": [)" + objects + "]}");
    }

    /// Writes the files and runs until the play menu is ready.
    void Open() const {
        PlayEdition(edition);
        ProvideScene("Level01", R"({"name": "Level"})");
        ProvideScene("Level02", R"({"name": "Level"})");
        ProvideScene("Main", Managers() + Boards() + (objects.empty() ? "" : ", " + objects));
        engine::Scenes::Load("Main");
        RunFrames(5);
    }

private:
    std::string Managers() const {
        return R"({"name": "Game", "components": [{"type": "GameManager")" + After(game) +
               R"(}, {"type": "LevelSelectController", "levelParameters": [)" + levels + "]" + After(controller) +
               R"(}, {"type": "BoardManager", "boards": [)" + BoardRefs() + R"(]}, {"type": "CoinsManager"})" +
               After(components) + "]}";
    }
    static constexpr int BoardCount = 18;
    static std::string BoardName(int i) { return "Board" + std::to_string(i); }
    static std::string BoardRefs() {
        std::string refs;
        for (int i = 0; i < BoardCount; ++i) refs += (i ? ", \"#" : "\"#") + BoardName(i) + "\"";
        return refs;
    }
    static std::string Boards() {
        std::string boards;
        for (int i = 0; i < BoardCount; ++i)
            boards += R"(, {"name": ")" + BoardName(i) + R"(", "components": [{"type": "BoardAnim"}]})";
        return boards;
    }
    static std::string After(const std::string& more) { return more.empty() ? "" : ", " + more; }
};
