#pragma once
#include "engine/scene/Component.h"

/// Draws outlines around objects whose material asks for them.
class UniversalOutlineEffect : public engine::Component {
public:
    static bool IsInitialized() { return false; }
    static void CreateInstance() {}
    static bool FullScanRenderers() { return false; }
};
