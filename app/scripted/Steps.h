#pragma once
#include <functional>
#include <string>

#include "engine/math/Vector.h"

namespace engine {
class Button;
class SceneObject;
}  // namespace engine

/// Players without eyes: they let frames of even length pass and press what they know by name.
namespace scripted {

using Condition = std::function<bool()>;

void Frame();
/// Saves a picture there every so many seconds of frames, named by the second.
void Film(const std::string& folder, double every);
/// Seconds of frames since the start.
double Played();
/// Frames until it holds; false when that takes more seconds of frames.
bool Wait(const Condition& condition, double limit = 30);

/// Puts the one finger down there, or moves it there.
void Touch(engine::Vector2 pixel);
/// In the middle of something on the canvas.
void Touch(const engine::SceneObject& object);
void Release();
void PressKey(int key);

/// The button of that name, if a player could press it now.
const engine::Button* Ready(const char* name);
std::vector<const engine::Button*> AllReady(const char* name);
/// The names of all that a player could press now.
std::string Buttons();
/// The button as soon as it can be pressed; null when that takes too long.
const engine::Button* WaitFor(const char* name);
void Tap(const engine::Button& button);
bool TapWhenReady(const char* name);
/// Every button of that name that can be pressed now; false when there is none.
bool TapAll(const std::string& name);

/// Closes what is offered in front of the menu.
void PutOffOffers();
bool IsMenuReady();
bool IsRunOver();
const std::string& LevelName();
/// As far as the wallet allows.
void BuyUpgrades();
/// Takes the pay with that button and waits until the game is back. False when it didn't arrive in the wallet.
bool Collect(const engine::Button& button, int pay, const Condition& isBack);
/// Prints a line on how a run ended, with the edition and the wallet.
[[gnu::format(printf, 1, 2)]] void Report(const char* format, ...);

}  // namespace scripted
