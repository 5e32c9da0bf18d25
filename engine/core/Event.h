#pragma once
#include <algorithm>
#include <array>
#include <compare>
#include <cstring>
#include <functional>
#include <iterator>
#include <memory>
#include <mutex>
#include <typeindex>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"

namespace engine {

namespace detail {
/// Who a handler belongs to and which of its methods it is: what makes two handlers equal.
struct HandlerKey {
    uintptr_t owner = 0;  ///< an object's number, or where a shared owner lies
    std::type_index methodType = typeid(void);
    std::array<std::byte, 2 * sizeof(void*)> method{};

    template <class M>
    static HandlerKey Make(uintptr_t owner, M method) {
        static_assert(sizeof(M) <= sizeof(HandlerKey::method));
        HandlerKey key{owner, typeid(M), {}};
        std::memcpy(key.method.data(), &method, sizeof method);
        return key;
    }
    auto operator<=>(const HandlerKey&) const = default;
};
}  // namespace detail

/// One method of one owner (an Object or a shared_ptr), callable while the owner lives. Comparable, a key for maps.
template <class... Args>
class Handler {
public:
    Handler() = default;

    template <class O, class M>
    requires std::is_base_of_v<Object, O> && std::is_member_function_pointer_v<M> Handler(O* owner, M method)
        : call([owner, method](Args... args) { (owner->*method)(args...); }),
          object(owner),
          kind(Owner::Object),
          key(detail::HandlerKey::Make(owner->Id(), method)) {}

    template <class O, class M>
    requires std::is_member_function_pointer_v<M> Handler(const std::shared_ptr<O>& owner, M method)
        : call([plain = owner.get(), method](Args... args) { (plain->*method)(args...); }),
          shared(owner),
          kind(Owner::Shared),
          key(detail::HandlerKey::Make(reinterpret_cast<uintptr_t>(owner.get()), method)) {}

    explicit operator bool() const { return bool(call); }
    bool operator==(const Handler& other) const { return (*this <=> other) == 0; }
    std::strong_ordering operator<=>(const Handler& other) const {
        if (const auto order = key <=> other.key; order != 0) return order;
        // Another shared owner may lie where a dead one lay.
        if (shared.owner_before(other.shared)) return std::strong_ordering::less;
        return other.shared.owner_before(shared) ? std::strong_ordering::greater : std::strong_ordering::equal;
    }

    /// Nothing happens once the owner is gone.
    void operator()(Args... args) const {
        if (!call) return;
        const std::shared_ptr<const void> held = shared.lock();
        if (kind == Owner::Object && !object) return;
        if (kind == Owner::Shared && !held) return;
        call(args...);
    }

    /// It will never do anything again.
    bool IsOwnerGone() const { return kind == Owner::Object ? !object : kind == Owner::Shared && shared.expired(); }

    /// Owner's class and place, for log lines.
    std::string Describe() const { return kind == Owner::Object && object ? object->Describe() : "a handler"; }

private:
    template <class...>
    friend class Event;
    enum class Owner { None, Object, Shared };

    std::function<void(Args...)> call;
    Ref<const Object> object;
    std::weak_ptr<const void> shared;
    Owner kind = Owner::None;
    detail::HandlerKey key;
};

/// A list of handlers, called in the order of their subscription; those whose owner is gone drop out of it.
/// An event is a value: copying takes the handlers.
/// Subscribing, unsubscribing, copying and raising are safe on any thread; handlers run without a lock.
/// One raised on other threads takes only shared_ptr owners and functions.
template <class... Args>
class Event {
public:
    using HandlerType = Handler<Args...>;
    using Token = uint64_t;

    Event() = default;
    Event(const Event& other) : handlers(other.Snapshot()) {}
    Event& operator=(const Event& other) {
        auto taken = other.Snapshot();
        std::lock_guard guard(lock);
        handlers.swap(taken);  // the old ones are destroyed without the lock
        return *this;
    }

    /// A handler goes with its owner: nobody needs to unsubscribe when he is destroyed.
    void Subscribe(HandlerType handler) {
        Change([&](List& list) { list.push_back(std::move(handler)); });
    }
    template <class Owner, class Method>
    void Subscribe(Owner&& owner, Method method) {
        Subscribe(HandlerType(std::forward<Owner>(owner), method));
    }
    /// A free function; the token takes it away again.
    Token Subscribe(std::function<void(Args...)> function) {
        HandlerType handler;
        handler.call = std::move(function);
        const Token token = NextToken();
        handler.key = detail::HandlerKey::Make(0, token);
        Subscribe(std::move(handler));
        return token;
    }

    /// Takes away the last one added; an absent one is no error.
    void Unsubscribe(const HandlerType& handler) {
        Change([&](List& list) {
            for (size_t i = list.size(); i-- > 0;)
                if (list[i] == handler) return void(list.erase(list.begin() + i));
        });
    }
    template <class Owner, class Method>
    void Unsubscribe(Owner&& owner, Method method) {
        Unsubscribe(HandlerType(std::forward<Owner>(owner), method));
    }
    void Unsubscribe(Token token) {
        HandlerType handler;
        handler.key = detail::HandlerKey::Make(0, token);
        Unsubscribe(handler);
    }

    void Clear() {
        std::shared_ptr<const List> dropped;  // destroyed without the lock
        std::lock_guard guard(lock);
        dropped.swap(handlers);
    }
    size_t SubscriberCount() const {
        const auto list = Snapshot();
        return list ? list->size() : 0;
    }
    bool IsEmpty() const { return SubscriberCount() == 0; }

    /// All handlers of another event are added, or taken away one by one.
    void Add(const Event& other) {
        if (auto added = other.Snapshot())
            Change([&](List& list) { list.insert(list.end(), added->begin(), added->end()); });
    }
    void Remove(const Event& other) {
        if (auto removed = other.Snapshot())
            for (const HandlerType& handler : *removed) Unsubscribe(handler);
    }

    /// A failing handler is logged and the next one runs.
    void Raise(Args... args) const {
        if (auto list = Snapshot())
            for (const HandlerType& handler : *list) {
                try {
                    handler(args...);
                } catch (...) {
                    Log::Failure("event handler of " + handler.Describe());
                }
            }
    }
    /// Lets the first failure out and skips the rest.
    void RaiseOrThrow(Args... args) const {
        if (auto list = Snapshot())
            for (const HandlerType& handler : *list) handler(args...);
    }

private:
    using List = std::vector<HandlerType>;

    static Token NextToken() {
        static std::atomic<Token> last{0};
        return ++last;
    }
    std::shared_ptr<const List> Snapshot() const {
        std::lock_guard guard(lock);
        return handlers;
    }
    template <class Edit>
    void Change(Edit edit) {
        std::shared_ptr<const List> before;  // destroyed without the lock
        std::lock_guard guard(lock);
        auto list = std::make_shared<List>();
        if (handlers)
            std::ranges::copy_if(*handlers, std::back_inserter(*list), [](auto& one) { return !one.IsOwnerGone(); });
        edit(*list);
        before = std::exchange(handlers, std::move(list));
    }

    mutable std::mutex lock;
    std::shared_ptr<const List> handlers;
};

}  // namespace engine
