#pragma once
#include "engine/core/Event.h"

namespace Quorvane::Advertisements {

/// Where an ad unit or one of its sources stands.
enum class AdState {
    PreInitialization,
    Preparing,
    PrepareFailed,
    Ready,  ///< loaded and can be shown
    WillShow,
    Showing,
    ShowFailed,
    Clicked,
    Hidden,  ///< banners
    Finished,
    Default  ///< of a unit without a source
};

class IAdState {
public:
    engine::Event<AdState> StateChanged;

    virtual ~IAdState() = default;
    virtual AdState State() const = 0;
};

}  // namespace Quorvane::Advertisements
