#include "engine/scene/FileValue.h"
#include "engine/scene/SceneWork.h"
#include "engine/ui/UiRect.h"

namespace engine {

/// What stands under "rect" in a scene file, in place of "at".
struct RectEntry {
    Vector2 min, max;  ///< corners of the anchor area
    Vector2 pivot;
    Vector2 at;    ///< anchored position
    Vector2 size;  ///< beyond that of the anchor area
};
DESCRIBE(RectEntry) {
    FIELDS(min, max, pivot, at, size);
}

/// What is left out stays: at the defaults, or as the placed template has it.
static void ReadRect(const FileValue& value, SceneObject& object) {
    if (!UiRect::Of(&object)) {
        SceneWork::AddQuietly(object, Types::Of<UiRect>());
        UiRect::Of(&object)->SetAnchorOffset({});
    }
    UiRect& rect = *UiRect::Of(&object);
    RectEntry entry{rect.AnchorLow(), rect.AnchorHigh(), rect.Pivot(), rect.AnchorOffset(), rect.ExtraSize()};
    if (!value.Read(entry)) return;
    rect.SetAnchors(entry.min, entry.max);
    rect.SetPivot(entry.pivot);
    rect.SetExtraSize(entry.size);
    rect.SetAnchorOffset(entry.at);
}
OBJECT_KEY("rect", ReadRect);

}  // namespace engine
