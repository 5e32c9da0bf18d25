#pragma once
#include <string>

#include "engine/core/Event.h"

namespace Quorvane::Advertisements::Selectors {

/// Walks along a pattern, a step for each ad.
template <class Entry>
class IPatternPlayer {
public:
    engine::Event<> OnStepChanged;  ///< each time the index is set

    virtual ~IPatternPlayer() = default;

    virtual Entry CurrentStep() const = 0;
    virtual std::string Name() const = 0;
    virtual bool Loop() const = 0;  ///< begins anew after the last step, else stays on it
    virtual int Index() const = 0;
    /// Beyond the end it goes where a step from there would; below 0 to the first.
    virtual void SetIndex(int index) = 0;
    virtual void Reset() = 0;
    virtual void AdvanceStep() = 0;
};

}  // namespace Quorvane::Advertisements::Selectors
