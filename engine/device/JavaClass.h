#pragma once
#include "engine/device/Java.h"

/// The phone's side of the bridge: how a class is made that the program can call.
namespace engine {

/// An object or class of the phone.
struct JavaObject {
    std::string className;
    bool isClass = false;
    Map<std::string, JavaValue> fields = {};
    Map<std::string, JavaValue> entries = {};  ///< of a bundle or map
    JavaValue value = {};                      ///< what a text, list or boxed number holds
};

/// Adds a class to the phone; a static object beside its answers.
///
///     static const JavaClass rateMe("com.halvorn.rateme.RateMe", {
///         {"static requestAndLaunchReviewFlow(listener)",
///          [](const JavaCall& call) { call.Answer("OnReviewFlowFinished"); }}});
///
/// A member's form is written as above; a constructor is called "new", a field has no brackets. Kinds of parameters:
/// bool int long float double text list object listener. A member without an answer gives null.
class JavaClass {
public:
    struct Member {
        std::string_view form;
        JavaAnswer answer = {};
    };
    /// Calls of small data objects would only crowd the journal.
    enum class Journalled { Yes, No };

    JavaClass(std::string name, const std::vector<Member>& members, Journalled journalled = Journalled::Yes);
};

/// A new object of any class, without its constructor.
JavaRef NewJavaObject(std::string_view className, JavaValue value = {});
/// The answer of a method that gives an object of the class it belongs to.
JavaValue OwnJavaClass(const JavaCall& call);

}  // namespace engine
