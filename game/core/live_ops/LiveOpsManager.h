#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"

namespace engine {
class ScrollBar;
class UiText;
}  // namespace engine
class GuiRectAnim;

/// What the missions of a live-ops scene are.
enum class LiveOpsEnumType : int32_t {
    DrawMode,    ///< 3D: hit the target
    Slingshot2D  ///< 2D: destroy all cars with a few shots
};

/// The live-ops bonus mode: variants, each a row of missions that are won one after the other.
/// In Edition08 it leads the whole game.
class LiveOpsManager : public Utils::SceneSingleton<LiveOpsManager> {
public:
    /// One mission.
    struct LiveOpsParameters {
        int engineUpgrade = 0, boostUpgrade = 0;  ///< levels of the vehicle, whatever the player owns
        int rewardValue = 0;                      ///< coins
    };
    using Panels = std::vector<engine::Ref<GuiRectAnim>>;

    static constexpr const char* MissionIndexPrefsName = "lomi";
    static constexpr const char* VariantIndexPrefsName = "lovi";

    static inline engine::Static<float> _liveOpsTimeScale{1.4f};

    engine::Event<> LevelWin;
    LiveOpsEnumType liveOpsType = LiveOpsEnumType::DrawMode;
    engine::Ref<engine::UiText> missionLevelTitleTxt, boostTxt, missionTxt, pointsTxt;  ///< each may be absent
    std::vector<LiveOpsParameters> missionsParameters;
    std::vector<BoardManager::Board> hideGuiOnBoards;
    Panels normalModeGui, shotGui, pointsGui, skipGui;
    engine::Ref<engine::SceneObject> outOfAmmoObject;
    engine::Ref<engine::ScrollBar> cameraScrollbar;          ///< pans the 2D camera
    std::vector<engine::Ref<engine::SceneObject>> wonMarks;  ///< one for each mission, seen once it is won

    LiveOpsParameters currentParameters;
    int currentMissionIndex = 0;  ///< stays at the mission just won
    bool win = false;
    bool allMissionsDone = false;  ///< the mission just won was the last of its variant
    bool isGuiHidden = false;

    static float liveOpsTimeScale();
    static bool ItsLiveOpsType(LiveOpsEnumType type);

    int missionIndex();
    void SetMissionIndex(int index) { _mi.SetInt(index); }
    int variantIndex() { return _vi.ValueInt(); }
    void SetVariantIndex(int index) { _vi.SetInt(index); }
    int missionsCount() const { return int(missionsParameters.size()); }

    /// Once for each manager.
    void InitMissions(bool startFrom0);
    void UpdateMissionsTxt();
    void SetNormalModeGui(bool enabled);
    void SetShotGui(bool enabled);
    void SetPointsGui(bool enabled);
    void SetSkipGui(bool enabled);

    void LiveOpsSuccess();
    void LiveOpsFailed();
    /// Whether there is a mission and it is won.
    static bool IsWon();
    bool IsLiveOpsFail() const;
    void EnableLiveOps();
    void DisableLiveOps();
    void DisableLiveOpsSilent();

    void OnCreate() override;

private:
    DESCRIBED;
    void WriteLevel();
    void OnShowBoard(BoardManager::Board board);
    void FinishVariant();

    StoredValue _mi{MissionIndexPrefsName, 0};
    StoredValue _vi{VariantIndexPrefsName, 0};
    bool isInited = false;
};
