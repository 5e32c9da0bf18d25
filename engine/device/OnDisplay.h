#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/math/Shapes.h"

namespace engine {

/// What the phone and the outside services show over the game. A window draws it and lets the player tap and close;
/// without one everything ends by itself. Any thread.
class OnDisplay {
public:
    enum class Kind {
        Toast,       ///< a line of text
        Strip,       ///< along the lower edge
        FullScreen,  ///< takes all input, with a countdown
        Page         ///< a web page over the whole game
    };
    struct Item {
        Kind kind = Kind::Toast;
        std::string text;
        std::string picture = {};                      ///< a file; may be empty
        double seconds = 0;                            ///< how long it stays, 0 = until closed
        std::function<void()> click = {}, close = {};  ///< the player's own; absent where there is nothing to do
        std::function<void(Vector2)> clickAt = {};     ///< in place of `click`: where, in shares of the area, y up
        double since = 0;                              ///< real time
        uint64_t number = 0;
    };

    /// The number that takes it away again.
    static uint64_t Add(Item item);
    /// False when it was gone already.
    static bool Remove(uint64_t number);
    /// The oldest first.
    static std::vector<Item> Items();

    /// A window draws the items: pages without an end of their own then stay until the player closes them.
    static bool isDrawn;

    /// Where a window draws them: screen pixels, y up.
    static Rect Area(const Item& item);
    static Rect CloseButton();
    /// The player's tap on the frontmost item there; false when it goes on to the game.
    static bool Tap(Vector2 pixel);
    /// A key of the player, which whatever covers the game keeps from it; the back key closes a page.
    static bool Press(bool isBackKey);
};

}  // namespace engine
