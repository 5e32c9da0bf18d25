#pragma once

namespace Quorvane::Advertisements {

/// Where an ad unit or one of its providers stands.
enum class AdState {
    PreInitialization,  ///< has not prepared yet
    Preparing,
    PrepareFailed,
    Ready,  ///< loaded and can be shown
    WillShow,
    Showing,
    ShowFailed,
    Clicked,
    Hidden,    ///< banners
    Finished,  ///< the provider's current result tells how it went
    Default    ///< of a unit without a provider
};

}  // namespace Quorvane::Advertisements
