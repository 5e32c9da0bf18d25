#pragma once
#include <memory>
#include <stdexcept>

#include "sdk/foundation/config/ReflectionUtility.h"

namespace Quorvane::Privacy {

/// The way to the phone, made on first use: the one described class that derives `Wrapper`.
template <class Wrapper>
class LazyNativeProxy {
public:
    Wrapper* operator->() {
        if (!wrapper) wrapper = Make();
        return wrapper.get();
    }

private:
    static std::shared_ptr<Wrapper> Make() {
        const std::vector<const engine::Type*> types =
            Utility::ReflectionUtility::GetInheritingTypes(engine::Types::Of<Wrapper>());
        if (types.empty()) throw std::runtime_error("There is no native proxy for this platform.");
        return types.front()->Create<Wrapper>();
    }
    std::shared_ptr<Wrapper> wrapper;
};

}  // namespace Quorvane::Privacy
