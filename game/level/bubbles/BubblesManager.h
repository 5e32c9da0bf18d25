#pragma once
#include <string>
#include <unordered_map>

#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/level/Refs.h"
#include "game/level/bubbles/Bubble.h"

/// Keeps the speech bubbles over the heads of a level's characters: one for the player, some for all others.
class BubblesManager : public Utils::SceneSingleton<BubblesManager> {
public:
    static inline engine::Static<bool> bubblesEnabled{false};  ///< this edition has bubbles

    engine::Ref<engine::Camera> uiCamera;
    engine::Ref<engine::UiRect> canvas;
    engine::Ref<Bubble> playerBubble;
    Refs<Bubble> otherBubbles;   ///< as many of the others can speak at once
    Refs<engine::Sprite> emoji;  ///< known by their names

    bool playerShowed = false;  ///< the player has spoken

    /// `change`: breaks off what the same speaker is saying.
    void ShowBubble(bool change, bool isPlayer, IBubblePlacer* placer, const Bubble::Speech& speech);
    /// Only the player's.
    void HideBubble(bool isPlayer) const;
    void ChangePlayerAnchors(IBubblePlacer* placer);

    /// Null when there is none of that name.
    engine::Sprite* GetSprite(const std::string& name) const;
    std::vector<engine::Sprite*> GetSprites(const std::vector<std::string>& names) const;
    engine::Vector2 GetCanvasPos(const engine::SceneObject& target) const;
    /// From the canvas's pivot, in its units.
    static engine::Vector2 WorldToCanvasPosition(engine::UiRect* canvas, engine::Camera* camera,
                                                 const engine::Vector3& position);
    /// From the middle of a canvas whose units are pixels.
    static engine::Vector2 WorldToCanvas(const engine::UiRect& canvas, const engine::Camera& camera,
                                         const engine::Vector3& position);
    static bool IsTargetVisible(const engine::Camera& camera, const engine::SceneObject* target);

    void OnCreate() override;
    void OnUpdate() override;

private:
    static constexpr EditionSet WithoutBubbles{Edition25, Edition28, Edition29, Edition36};

    Bubble* BubbleOf(const IBubblePlacer* placer) const;
    Bubble* FreeBubble() const;
    void Follow(Bubble& bubble, bool instant) const;
    void CarSelected(const NewCarCounterManager::CarSettings&);

    std::unordered_map<std::string, engine::Ref<engine::Sprite>> emojiDic;
};
