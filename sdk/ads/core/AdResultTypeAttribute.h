#pragma once
#include "engine/core/Types.h"

namespace Quorvane::Advertisements {

/// Mark of a provider or controller class: the kind of ad it is for.
///
///     MARK(AdResultTypeAttribute::For<IBannerAdResult>());
struct AdResultTypeAttribute {
    const std::type_info* AdResultType;

    template <class Result>
    static AdResultTypeAttribute For() {
        return {&typeid(Result)};
    }

    /// A class's own or inherited one; null without the mark.
    static const engine::Type* Find(const engine::Type& type) {
        const auto* mark = type.InheritedMark<AdResultTypeAttribute>();
        return mark ? &engine::Types::Of(*mark->AdResultType) : nullptr;
    }
};

}  // namespace Quorvane::Advertisements
