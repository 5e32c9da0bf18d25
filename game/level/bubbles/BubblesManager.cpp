/*
 * Gives each request to speak a bubble and keeps the bubbles over their speakers' heads. The
 * player has one of its own, while all others share a pool in which a shown bubble counts as
 * taken. The placer stored in a bubble links the two halves: ShowBubble sets it, and OnUpdate asks
 * it for the head in every frame. Emoji pictures are found by name in a table filled in OnCreate.
 */
#include "game/level/bubbles/BubblesManager.h"

#include "game/core/flow/GameManager.h"
#include "game/core/ui/CanvasExtensions.h"
#include "game/level/bubbles/BubblePlayer.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void BubblesManager::OnCreate() {
    instance = this;
    bubblesEnabled = !ProjectTypeHelper::Is(WithoutBubbles);
    // When two pictures have the same name, the later one in the list is kept.
    for (Sprite* picture : emoji)
        if (picture) emojiDic[picture->name] = picture;
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &BubblesManager::CarSelected);
}

void BubblesManager::CarSelected(const NewCarCounterManager::CarSettings&) {
    const RearWheelDrive* vehicle = CurrentVehicle();
    // A newly selected vehicle brings its own speaker, which is looked for among inactive objects
    // too. If it has none, the bubble keeps the old one.
    if (auto* player = vehicle ? vehicle->Below<BubblePlayer>(Inactive::Include) : nullptr) ChangePlayerAnchors(player);
}

void BubblesManager::ChangePlayerAnchors(IBubblePlacer* placer) {
    // Before the first speech there is nothing to redirect, as ShowBubble sets the placer itself.
    if (playerShowed) playerBubble->placer = placer;
}

// Requests

void BubblesManager::ShowBubble(bool change, bool isPlayer, IBubblePlacer* placer, const Bubble::Speech& speech) {
    if (!bubblesEnabled) return;
    // Only a change looks for the bubble that the speaker already holds; a plain request from
    // anybody but the player takes a free one.
    Bubble* bubble = isPlayer ? playerBubble.Get() : change ? BubbleOf(placer) : nullptr;
    if (isPlayer) {
        playerShowed = true;
    } else if (!bubble) {
        bubble = FreeBubble();
        // A free bubble has no speech to break off, so the words come without the pause of a
        // change.
        change = false;
    }
    // When all bubbles of the pool are taken, the request is dropped.
    if (!bubble) return;
    bubble->placer = placer;
    change ? bubble->Change(speech) : bubble->Show(speech);
    // Placed at once, so that the bubble does not travel over from where it was last used.
    Follow(*bubble, true);
}

Bubble* BubblesManager::BubbleOf(const IBubblePlacer* placer) const {
    for (Bubble* bubble : otherBubbles)
        if (bubble && bubble->isShowed && bubble->placer == placer) return bubble;
    return nullptr;
}

Bubble* BubblesManager::FreeBubble() const {
    for (Bubble* bubble : otherBubbles)
        if (bubble && !bubble->isShowed) return bubble;
    return nullptr;
}

void BubblesManager::HideBubble(bool isPlayer) const {
    if (isPlayer) playerBubble->Hide();
}

// Places

void BubblesManager::OnUpdate() {
    if (!bubblesEnabled) return;
    const bool isInRun = GameManager::inGameplay;
    if (playerBubble->placer && playerBubble->placer->IsHead()) Follow(*playerBubble, !isInRun);
    for (Bubble* bubble : otherBubbles) {
        if (!bubble || !bubble->isShowed || !bubble->placer) continue;
        Follow(*bubble, !isInRun);
        const SceneObject* head = bubble->placer->GetHead();
        // During a run a bubble of the others goes when its head leaves the view; the player's is
        // not tested.
        if (isInRun && head && !IsTargetVisible(*uiCamera, head)) bubble->Hide();
    }
}

void BubblesManager::Follow(Bubble& bubble, bool instant) const {
    const SceneObject* head = bubble.placer ? bubble.placer->GetHead() : nullptr;
    if (head) bubble.SetPosition(GetCanvasPos(*head), instant);
}

Vector2 BubblesManager::GetCanvasPos(const SceneObject& target) const {
    return WorldToCanvasPosition(canvas, uiCamera, target.Position());
}

Vector2 BubblesManager::WorldToCanvasPosition(UiRect* canvas, Camera* camera, const Vector3& position) {
    return CanvasExtensions::WorldToCanvas(nullptr, position, camera, canvas);
}

Vector2 BubblesManager::WorldToCanvas(const UiRect& canvas, const Camera& camera, const Vector3& position) {
    // Moves the origin from the corner to the middle: on a canvas of 1920 by 1080 the screen point
    // (960, 540) becomes (0, 0).
    return camera.WorldToScreen(position).XY() - canvas.Size() / 2;
}

bool BubblesManager::IsTargetVisible(const Camera& camera, const SceneObject* target) {
    // The box has no size, so only the target's position counts, not its extent.
    return target && camera.Sees(Bounds(target->Position(), {}));
}

// Pictures

Sprite* BubblesManager::GetSprite(const std::string& name) const {
    const auto found = emojiDic.find(name);
    return found == emojiDic.end() ? nullptr : found->second.Get();
}

std::vector<Sprite*> BubblesManager::GetSprites(const std::vector<std::string>& names) const {
    std::vector<Sprite*> sprites;
    // Unknown names stay in the list as null, so that each picture keeps the index of its name.
    for (const std::string& name : names) sprites.push_back(GetSprite(name));
    return sprites;
}

DESCRIBE(BubblesManager, Component) {
    FIELDS(uiCamera, canvas, playerBubble, otherBubbles, emoji);
}
