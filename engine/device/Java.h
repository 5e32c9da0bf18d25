#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Containers.h"

/// The bridge to the phone's classes: call them by name, hear from them through listeners. Any thread.
namespace engine {

class JavaValue;
struct JavaObject;
using JavaArguments = std::vector<JavaValue>;

/// The phone has no such class or member, a null object was called, or a value has another kind.
struct JavaError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A hold on a class or an object of the phone. It ends with its last copy, also when a call throws.
class JavaRef {
public:
    JavaRef() = default;  ///< the null object
    explicit JavaRef(std::shared_ptr<JavaObject> object);

    /// A static method on a class, else one of the object.
    template <class... Args>
    JavaValue Call(std::string_view method, const Args&... arguments) const;
    JavaValue Field(std::string_view name) const;
    explicit operator bool() const { return hold != nullptr; }
    /// For the phone's side.
    JavaObject* Object() const;

private:
    struct Hold;

    JavaValue Run(std::string_view method, JavaArguments arguments) const;
    std::shared_ptr<const Hold> hold;
};

/// An object of the program that the phone calls back. Copies are the same listener.
class JavaListener {
public:
    explicit JavaListener(std::string interface);

    /// The function gets the phone's values as its own parameters: On("TokenReceived", [](std::string token) {...}),
    /// or all of them as JavaArguments. It runs on the device thread.
    template <class F>
    JavaListener& On(std::string method, F function);
    /// For the phone's side: at once on the device thread, from elsewhere in the next frame. An unknown method or a
    /// failure is only logged.
    template <class... Args>
    void Call(const std::string& method, const Args&... values) const;
    const std::string& Interface() const;

private:
    friend struct JavaCall;
    struct State;
    using Function = std::function<void(const JavaArguments&)>;

    template <class R, class... Args>
    static Function Unpack(std::function<R(Args...)> function);
    void Add(std::string method, Function function);
    void Run(const std::string& method, const JavaArguments& values) const;

    std::shared_ptr<State> state;
};

/// A value on its way to the phone or back. Reading it as another kind throws; numbers widen, boxed ones are unpacked.
class JavaValue {
public:
    JavaValue() = default;  ///< null
    JavaValue(std::nullptr_t) {}
    template <class T>
    requires std::is_arithmetic_v<T> JavaValue(T number) {
        if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>)
            data = std::conditional_t<(sizeof(T) > 4), int64_t, int32_t>(number);
        else
            data = number;
    }
    JavaValue(const char* text) {
        if (text) data = std::string(text);
    }
    JavaValue(std::string_view text) : data(std::string(text)) {}
    JavaValue(std::string text) : data(std::move(text)) {}
    JavaValue(const std::optional<std::string>& text) {
        if (text) data = *text;
    }
    JavaValue(JavaArguments list) : data(std::move(list)) {}
    JavaValue(const JavaRef& object) {
        if (object) data = object;
    }
    JavaValue(const JavaListener& listener) : data(listener) {}

    bool IsNull() const { return data.index() == 0; }
    bool AsBool() const;
    int32_t AsInt() const;
    int64_t AsLong() const;
    float AsFloat() const;
    double AsDouble() const;
    std::optional<std::string> AsText() const;  ///< nothing for null
    JavaArguments AsList() const;
    JavaRef AsRef() const;  ///< null object for null
    JavaListener AsListener() const;
    /// By the wanted type; a plain text is empty for null.
    template <class T>
    T As() const;

    /// For chains: GetDefault().Call("getLanguage").
    template <class... Args>
    JavaValue Call(std::string_view method, const Args&... arguments) const {
        return AsRef().Call(method, arguments...);
    }
    JavaValue Field(std::string_view name) const { return AsRef().Field(name); }

    /// As the journal shows it.
    std::string CallText() const;
    /// Whether it can be given where a parameter of this kind is declared; `widened`: as a wider number.
    bool Fits(std::string_view kind, bool widened) const;

private:
    template <class T>
    const T* Find() const;
    double Number(const char* wanted, size_t widest) const;

    std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, JavaArguments, JavaRef,
                 JavaListener>
        data;
};

/// One call as the phone's side sees it.
struct JavaCall {
    JavaRef self;  ///< the object, or the class
    JavaArguments arguments;

    const JavaValue& operator[](size_t index) const { return arguments.at(index); }
    /// After 50 ms the listener given in this call hears a method; without one, that which its class was given last.
    template <class... Args>
    void Answer(std::string method, const Args&... values) const {
        AnswerWith(std::move(method), {JavaValue(values)...});
    }

private:
    void AnswerWith(std::string method, JavaArguments values) const;
};

/// What a method of the phone does: a function that takes a JavaCall and gives a value or nothing.
class JavaAnswer {
public:
    JavaAnswer() = default;  ///< gives null
    template <class F>
    requires std::is_invocable_v<F, const JavaCall&> JavaAnswer(F function) {
        if constexpr (std::is_void_v<std::invoke_result_t<F, const JavaCall&>>)
            run = [function = std::move(function)](const JavaCall& call) { return function(call), JavaValue(); };
        else
            run = std::move(function);
    }
    JavaValue operator()(const JavaCall& call) const { return run ? run(call) : JavaValue(); }

private:
    std::function<JavaValue(const JavaCall&)> run;
};

class Java {
public:
    /// The activity that the game runs in; its static field "currentActivity" holds the running one.
    static constexpr const char* HostActivity = "com.halvorn.engine.HostActivity";
    /// The entry class of the SDK that watches the ads shown, and the builder of its configuration.
    static constexpr const char* AdQuality = "com.halvorn.adquality.AdQuality";
    static constexpr const char* AdQualityConfigBuilder = "com.halvorn.adquality.AdQualityConfig$Builder";

    static JavaRef Class(std::string_view name);
    template <class... Args>
    static JavaRef New(std::string_view name, const Args&... arguments) {
        return Create(name, {JavaValue(arguments)...});
    }
    /// Holds that the program has not let go.
    static int LiveRefs();

    // For tests, until the next new phone.
    /// Answers every form of a method, also of a class that the phone doesn't have otherwise. "new" makes objects.
    static void Script(std::string_view className, std::string_view method, JavaAnswer answer);
    /// The class is missing on this phone.
    static void Remove(std::string_view className);
    /// The listener that a class was given last; tests speak through it.
    static std::optional<JavaListener> Listener(std::string_view className);

private:
    static JavaRef Create(std::string_view name, JavaArguments arguments);
};

template <class... Args>
JavaValue JavaRef::Call(std::string_view method, const Args&... arguments) const {
    return Run(method, {JavaValue(arguments)...});
}

template <class... Args>
void JavaListener::Call(const std::string& method, const Args&... values) const {
    Run(method, {JavaValue(values)...});
}

template <class F>
JavaListener& JavaListener::On(std::string method, F function) {
    Add(std::move(method), Unpack(std::function(std::move(function))));
    return *this;
}

template <class R, class... Args>
JavaListener::Function JavaListener::Unpack(std::function<R(Args...)> function) {
    if constexpr (std::is_same_v<std::tuple<std::remove_cvref_t<Args>...>, std::tuple<JavaArguments>>)
        return function;
    else
        return [function = std::move(function)](const JavaArguments& values) {
            if (values.size() != sizeof...(Args)) throw JavaError("wrong number of values");
            [&]<size_t... i>(std::index_sequence<i...>) {
                function(values[i].template As<std::remove_cvref_t<Args>>()...);
            }
            (std::index_sequence_for<Args...>());
        };
}

template <class T>
T JavaValue::As() const {
    if constexpr (std::is_same_v<T, JavaValue>)
        return *this;
    else if constexpr (std::is_same_v<T, bool>)
        return AsBool();
    else if constexpr (std::is_same_v<T, int32_t>)
        return AsInt();
    else if constexpr (std::is_integral_v<T>)
        return T(AsLong());
    else if constexpr (std::is_same_v<T, float>)
        return AsFloat();
    else if constexpr (std::is_same_v<T, double>)
        return AsDouble();
    else if constexpr (std::is_same_v<T, std::string>)
        return AsText().value_or("");
    else if constexpr (std::is_same_v<T, std::optional<std::string>>)
        return AsText();
    else if constexpr (std::is_same_v<T, JavaArguments>)
        return AsList();
    else if constexpr (std::is_same_v<T, JavaListener>)
        return AsListener();
    else
        return AsRef();
}

}  // namespace engine
