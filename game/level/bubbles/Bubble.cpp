/*
 * Shows a speech bubble that plays a queue of emoji. ShowCoro picks the emoji, raises the bubble
 * and steps through them; Change fades out and starts again with new speech, and Hide ends it.
 * isCoro marks a running sequence and blocks a second one, isShowed lets SetPosition follow, and
 * isUp keeps the bubble from fading out twice.
 */
#include "game/level/bubbles/Bubble.h"

#include "engine/math/Random.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/level/bubbles/BubblesManager.h"

using namespace engine;

void Bubble::Show(const Speech& speech) {
    // While a sequence runs, the new speech is ignored, yet the growing pause starts again from 1.
    if (!isCoro) StartRoutine(ShowCoro(speech), "ShowCoro");
    intervalDuration = 1;
}

void Bubble::Change(const Speech& speech) {
    StopRoutines();
    // The stopped routine can't clear this itself, and Show would start nothing while it is set.
    isCoro = false;
    intervalDuration = 1;
    StartRoutine(ChangeCoro(speech), "ChangeCoro");
}

// Takes the speech by value, because the caller's reference may be gone when the routine resumes.
Routine Bubble::ChangeCoro(Speech speech) {
    FadeOut();
    isShowed = false;
    co_await Seconds(0.6);
    Show(speech);
}

void Bubble::Hide() {
    FadeOut();
    isCoro = isShowed = false;
    intervalDuration = 1;
    StopRoutines();
}

void Bubble::FadeOut() {
    if (!isUp) return;  // played backward it would come up once more
    Rise(false);
    emojiAnim->EnableRewers();
}

void Bubble::Rise(bool up) {
    isUp = up;
    bubbleAnim->Enable(!up);
}

void Bubble::SetPosition(Vector2 pos, bool instant) {
    if (!isShowed) return;
    rectAnchor->SetAnchorOffset(instant ? pos
                                        : SmoothDamp(rectAnchor->AnchorOffset(), pos, vel, 0.1f, Clock::FrameTime()));
}

/// Some of the emoji in random order, each once. Those without a picture are left out.
std::deque<std::string> Bubble::GetEmoji(const Speech& speech) const {
    Random& random = Random::Shared();
    std::vector<std::pair<float, std::string>> shuffled;
    for (const std::string& name : speech.emojiNames) shuffled.emplace_back(random.Value(), name);
    std::ranges::sort(shuffled);
    const int all = int(shuffled.size());
    // Both bounds are capped by the number of names: a minimum of 3 with two names becomes 2.
    // Duplicates and names without a picture go later, so the result can be shorter.
    shuffled.resize(std::max(random.Range(std::min(all, speech.min), std::min(all, speech.max)), 0));
    std::deque<std::string> picked;
    for (const auto& [key, name] : shuffled)
        if (std::ranges::find(picked, name) == picked.end() && BubblesManager::Instance()->GetSprite(name))
            picked.push_back(name);
    return picked;
}

void Bubble::ShowEmoji(const std::string& name) {
    emojiIcon->sprite = BubblesManager::Instance()->GetSprite(name);
    emojiAnim->Enable();
}

Routine Bubble::ShowCoro(Speech speech) {
    std::deque<std::string> queue = GetEmoji(speech);
    if (queue.empty()) co_return;
    isCoro = isShowed = true;
    Rise(true);
    size_t shown = 0;  // since the last pick
    co_await Seconds(0.1);
    while (!queue.empty()) {
        ShowEmoji(queue.front());
        // Keeps the queue's length, so shown reaches it after one full round.
        if (speech.loop) queue.push_back(queue.front());
        queue.pop_front();
        co_await Seconds(Random::Shared().Range(speech.durationMin, speech.durationMax));
        emojiAnim->EnableRewers();
        ++shown;
        if (speech.loop && speech.increasingInterval) {
            Rise(false);
            // Pauses grow from 1.7 to 2.89 seconds and on.
            intervalDuration *= 1.7f;
            co_await Seconds(intervalDuration);
            Rise(true);
        } else if (speech.loop && shown >= queue.size()) {
            Rise(false);
            co_await Seconds(1);
            queue = GetEmoji(speech);
            Rise(true);
            shown = 0;
        }
        if (!queue.empty()) co_await Seconds(0.25);
    }
    // isShowed stays set while the bubble fades, so it still follows its position.
    Rise(false);
    isCoro = false;
    co_await Seconds(0.5);
    isShowed = false;
}

DESCRIBE(Bubble, Component) {
    FIELDS(rectAnchor, bubbleAnim, emojiAnim, emojiIcon);
}
