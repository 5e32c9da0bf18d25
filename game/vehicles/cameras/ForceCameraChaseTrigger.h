#pragma once
#include "engine/scene/Component.h"

/// Marks a volume; nothing happens in it.
class ForceCameraChaseTrigger : public engine::Component {};
