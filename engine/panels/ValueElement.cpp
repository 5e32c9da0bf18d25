/*
 * Writes a value by filtering it through Allowed, showing it, then raising `changed` if the kept
 * value differs.
 */
#include "engine/panels/ValueElement.h"

namespace engine::panels {

template <class T>
void ValueElement<T>::SetValue(T now) {
    const T previous = value;
    SetSilently(now);
    if (value == previous) return;
    constexpr int deepest = 8;
    // The ninth write nested this way is still stored and shown, but no longer raised, which ends
    // the loop.
    if (nesting == deepest) return Log::Error("Panel: the handlers of \"" + text + "\" keep setting its value");

    const auto held = weak_from_this().lock();  // a handler may take the panel down
    ++nesting;
    changed.Raise(previous, value);
    --nesting;
}

template <class T>
void ValueElement<T>::SetSilently(T now) {
    value = Allowed(std::move(now));
    ShowValue();
}

template class ValueElement<bool>;
template class ValueElement<float>;
template class ValueElement<std::string>;

}  // namespace engine::panels
