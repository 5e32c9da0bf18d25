#pragma once
#include <memory>
#include <stdexcept>

#include "engine/core/Task.h"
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

/// The answer that `ask` hands to its callback later. An error of `ask` itself fails the task.
template <class T, class F>
engine::Task<T> AnswerOf(F ask) {
    const engine::Completion<T> answer;
    try {
        ask([answer](const T& value) { answer.Set(value); });
    } catch (...) {
        answer.Fail(std::current_exception());
    }
    return answer.GetTask();
}

}  // namespace Quorvane::Privacy
