/*
 * Builds the surroundings that the mini-game tests share: a HUD with its manager, and a game of a
 * chosen kind with camera, tool and targets. A test constructs a Clinic, starts the game, and then
 * steers the tool with one finger by naming places in metres, which are turned into pixels. The
 * camera, the depth of the cursor and that conversion depend on one another and have to be changed
 * together.
 */
#pragma once
#include "engine/math/Random.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/characters/doctor/MiniGameBase.h"
#include "game/characters/doctor/MiniGameManager.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/level/goals/HitPointAnim.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

/// The main scene's share of the mini-games: their HUD and the button on the play menu.
inline MiniGameManager* PlaceMiniGameManager(const Screen& screen) {
    return Placed<MiniGameManager>(engine::SceneObject::Create("MiniGames"), [&](MiniGameManager& manager) {
        const auto object = [](const char* name) { return engine::SceneObject::Create(name); };
        const auto label = [&](const char* name) {
            return Placed<Quorvane::UI::Label>(Element(name, screen),
                                               [](auto& text) { text.SetFont(engine::Font::BuiltIn()); });
        };
        manager.minigameButton = object("Button");
        manager.buttonLabel = label("Caption");
        manager.buttonNotificationContent = object("Badge");
        manager.videoIconButton = object("VideoIcon");
        manager.mainGamePlayPanel = Element("RunHud", screen).Rect();
        manager.miniGamePanel = Element("MiniGameHud", screen).With<GuiRectAnim>();
        manager.patienceBar = Element("Patience", screen).With<engine::UiImage>();
        manager.defaultPatienceSprite = engine::Make<engine::Sprite>();
        manager.orangePatienceSprite = engine::Make<engine::Sprite>();
        manager.redPatienceSprite = engine::Make<engine::Sprite>();
        manager.patienceBarAnimation = object("Pulse")->Add<AnimatedObject>();
        manager.surgeryProgressLabel = label("Total");
        manager.fingerLoopAnimation = object("Hint");
        manager.canvas = screen.canvas;
        // Two pop-ups are enough to test both a free one and the case that none is free. They
        // start inactive, which marks them as free.
        for (int i = 0; i < 2; ++i) {
            engine::SceneObject* coins = Element("Coins", screen);
            manager.hitPoints.push_back(
                Placed<HitPointAnim>(coins, [&](HitPointAnim& popUp) { popUp.txt = coins->Add<engine::UiText>(); }));
            coins->SetActive(false);
        }
    });
}

/// A mini-game of one kind on a patient who lies in the plane z = 0. The tool reaches 1 m and treats a target in half
/// a second: `Clinic<DoctorMGPicking> clinic({{0, 0}, {3, 0}}); clinic.Start(); clinic.HoldAt({0, 0});`
template <class Game>
struct Clinic {
    // The camera shows 2 * 10 m over a height of 1920 pixels, and 1920 / 20 = 96. A new
    // orthographicSize needs a new value here.
    static constexpr float PixelsPerMetre = 96;

    MiniGameManager* hud;
    Game* game;
    // The game writes to this material through toolProgressBar and OnRing reads it back. _Arc2
    // holds the hidden part in degrees: 360 is an empty ring, 180 gives 0.5 and 0 gives 1.
    engine::Material* ring = engine::Make<engine::Material>();
    Finger finger;

    explicit Clinic(
        const std::vector<engine::Vector2>& places, std::function<void(Game&)> settings = [](Game&) {}) {
        using namespace engine;
        SmallEconomy economy;
        economy.scene.edition = Edition25;
        economy.Open();
        Screen screen;
        hud = PlaceMiniGameManager(screen);
        game = Placed<Game>(SceneObject::Create("Game"), [&](Game& one) {
            one.tool = SceneObject::Create("Tool", one.Host());
            // Far from the places that tests use, so that the tool touches nothing until the
            // finger brings it there.
            one.tool->SetPosition({50, 50, 0});
            one.radiusCurve = Curve::Constant(1);
            // Four seconds of patience against half a second of treatment leave time for several
            // targets before the game is lost.
            one.patienceCurve = Curve::Constant(4);
            one.actionTime = Curve::Constant(0.5f);
            one.toolProgressBar = SceneObject::Create("Ring")->Add<SpriteRenderer>();
            one.toolProgressBar->SetMaterial(ring);
            one.camera = SceneObject::Create("GameCamera")->template Add<Camera>();
            one.camera->SetPosition({0, 0, -20});
            one.camera->orthographic = true;
            one.camera->orthographicSize = 10;
            one.cursorDepth = SceneObject::Create("Depth");
            // The camera stands at z = -20, so a depth of 20 puts the cursor into the plane z = 0
            // where the targets lie.
            one.cursorDepth->SetLocalPosition({0, 0, 20});
            // The targets come before the call of settings, because a test may change them there
            // through allMiniGameTargets.
            for (const Vector2& place : places) one.allMiniGameTargets.push_back(AddTarget(place, one.Host()));
            settings(one);
        });
        RunFrames(2);
    }

    void Start() {
        game->StartMiniGame();
        RunFrames(3);  // before that the finger moves nothing
    }
    /// Brings the tool to a place of the patient.
    void HoldAt(engine::Vector2 place) {
        // Undoes the game's own mapping, in which the tool moves 1.5 times as far sideways as the
        // finger and stands 5 m above it. The place (3, 0) becomes x = 540 + 2 * 96 = 732 and y =
        // 960 - 5 * 96 = 480.
        const float x = 540 + place.x / 1.5f * PixelsPerMetre, y = 960 + (place.y - 5) * PixelsPerMetre;
        // A second call drags the finger without lifting it, so a test can lead the tool from
        // target to target in one touch.
        isHeld ? finger.MoveTo(x, y) : finger.At(x, y).Down();
        isHeld = true;
    }
    void LetGo() {
        finger.Up();
        isHeld = false;
    }

    // Follows the order of the game's list, which differs from the order of the places once a game
    // has shuffled it.
    DoctorMiniGameTarget& operator[](size_t i) const { return *game->allMiniGameTargets[i]; }
    /// What the ring shows, 0..1.
    float OnRing() const { return 1 - ring->GetFloat("_Arc2") / 360; }

private:
    static DoctorMiniGameTarget* AddTarget(engine::Vector2 place, engine::SceneObject* parent) {
        auto* target = engine::SceneObject::Create("Target", parent)->Add<DoctorMiniGameTarget>();
        target->SetPosition(place);
        target->target = engine::SceneObject::Create("Spot", target->Host());
        target->movableElement = engine::SceneObject::Create("Item", target->Host());
        return target;
    }

    // Follows HoldAt and LetGo alone. A test that moves the finger directly leaves it as it was
    // and should not mix the two ways.
    bool isHeld = false;
};
