#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

class GuiImageAnim;
class GuiRectAnim;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The panel on which a full mystery box is opened: the first one may hold a vehicle, every other one coins.
class MysteryBoxPanel : public Utils::SceneSingleton<MysteryBoxPanel> {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    static inline engine::Static<bool> IsShowed{false};
    /// Whether it pays coins.
    static inline engine::Static<engine::Event<bool>> OnShowEvent, OnCloseEvent;

    engine::Ref<engine::SceneObject> inputBlocker;  ///< on while it is open
    std::vector<engine::Ref<GuiRectAnim>> popupRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> popupImageAnims;
    Objects rewardsContent, coinsContent;  ///< for a vehicle, and for coins
    engine::Ref<engine::UiImage> rewardImage;
    engine::Ref<engine::UiText> rewardCoinsText;
    Objects chunksObjects;
    engine::Ref<engine::UiText> chunkIndexText;

    /// Vehicles given by boxes so far. Stored.
    static int UnlockedSkinsCount();
    static void SetUnlockedSkinsCount(int count);

    /// Waits for the game and its roster.
    void ShowPanel();
    void ClaimRewardAndClose();

    void OnCreate() override;

private:
    void Init();
    engine::Routine OpenWhenReady();
    void ShowChunks() const;
    bool GiveVehicle() const;
    void DrawCoins();

    int coinsRewardValue = 0;  ///< 0: a vehicle
    bool inited = false;
};
