#pragma once
#include <vector>

#include "engine/core/Ref.h"

/// A list that a scene fills; entries may be gone.
template <class T>
using Refs = std::vector<engine::Ref<T>>;
