#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/core/flow/StoredValue.h"

/// The tablet on which the player draws the ramp.
class LineCreator : public engine::Component {
public:
    static inline engine::Static<bool> RevertLastLinesAndCreateIt{false};  ///< the stored line may come back

    static LineCreator* Instance() {
        if (!instance) instance = engine::FindFirst<LineCreator>();
        return instance;
    }
    void TabletChunkVideoSucces() {}

    /// Drawable pieces won by videos.
    static int VideoChunkCount() { return videoChunkCount.ValueInt(); }

private:
    static inline engine::Static<engine::Ref<LineCreator>> instance;
    static inline engine::Static<StoredValue> videoChunkCount{"VideoChunkCount", 0};
};
