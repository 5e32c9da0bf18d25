#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/ui/UiRect.h"
#include "game/level/bubbles/IBubblePlacer.h"

class AnimatedObject;
namespace engine {
class UiImage;
}

/// A comic bubble on the canvas that shows one emoji after the other.
class Bubble : public engine::Component {
public:
    /// What somebody says.
    struct Speech {
        std::vector<std::string> emojiNames;     ///< from which some are picked
        int min = 0, max = 0;                    ///< how many: from `min` to below `max`, or `min` when they are equal
        float durationMin = 0, durationMax = 0;  ///< of each, seconds
        bool increasingInterval = false;         ///< the pauses grow
        bool loop = false;
    };

    engine::Ref<engine::UiRect> rectAnchor;  ///< goes to the head
    engine::Ref<AnimatedObject> bubbleAnim, emojiAnim;
    engine::Ref<engine::UiImage> emojiIcon;

    engine::Ref<IBubblePlacer> placer;
    bool isCoro = false;         ///< it is speaking
    bool isShowed = false;       ///< it follows a head and is not free for others
    float intervalDuration = 1;  ///< the last growing pause, seconds
    engine::Vector2 vel;

    /// While it speaks, nothing else is said.
    void Show(const Speech& speech);
    /// Breaks off and says something else after a pause.
    void Change(const Speech& speech);
    void Hide();
    void SetPosition(engine::Vector2 pos, bool instant);

private:
    std::deque<std::string> GetEmoji(const Speech& speech) const;
    void FadeOut();
    void Rise(bool up);
    void ShowEmoji(const std::string& name);
    engine::Routine ShowCoro(Speech speech);
    engine::Routine ChangeCoro(Speech speech);

    bool isUp = false;  ///< it was last played forward
};
