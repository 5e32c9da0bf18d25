#pragma once
#include "engine/core/Task.h"

namespace Quorvane::Privacy {

/// The answer that `ask` hands to its callback later. An error of `ask` itself fails the task,
/// so that the next question may be asked.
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
