// Small objects that carry values: they really hold what is put into them.
#include "engine/device/JavaClass.h"

namespace engine {

namespace {

using enum JavaClass::Journalled;

/// Maps hand out objects, not bare values.
JavaValue Boxed(const JavaValue& value) {
    // Null stays null, so a missing entry and a null one look the same to the caller.
    return value.IsNull() ? value : NewJavaObject("java.lang.Object", value);
}

// Shared by the put methods, since the form has already checked the kinds. The value is kept as it
// was given, not converted: an int that putLong accepts as widened stays an int.
void Put(const JavaCall& call) {
    call.self.Object()->entries[call[0].As<std::string>()] = call[1];
}
int Size(const JavaCall& call) {
    return int(call.self.Object()->entries.Count());
}

JavaValue GetEntry(const JavaCall& call) {
    const JavaValue* found = call.self.Object()->entries.Find(call[0].As<std::string>());
    return found ? Boxed(*found) : JavaValue();
}

// A copy of the keys at this moment, read through size() and get(int); later puts don't show in
// it.
JavaValue KeySet(const JavaCall& call) {
    JavaArguments keys;
    for (const auto& entry : call.self.Object()->entries) keys.emplace_back(entry.first);
    return NewJavaObject("java.util.ArrayList", keys);
}

JavaValue WholeValue(const JavaCall& call) {
    return call.self.Object()->value;
}
// Kept as an optional text, so an exception made with null has a null message and not an empty
// one.
void KeepValue(const JavaCall& call) {
    call.self.Object()->value = call[0].AsText();
}

std::string ToString(const JavaCall& call) {
    const JavaValue& value = call.self.Object()->value;
    return value.Fits("text", false) ? value.AsText().value_or("") : value.CallText();
}

// The object serves only to register the class as it is constructed. "new()" needs no answer, as
// null makes Create give out the fresh object, but without the form creating one would throw.
const JavaClass bundle("android.os.Bundle",
                       {{"new()"},
                        {"putString(text, text)", Put},
                        {"putBoolean(text, bool)", Put},
                        {"putInt(text, int)", Put},
                        {"putLong(text, long)", Put},
                        {"putFloat(text, float)", Put},
                        {"putDouble(text, double)", Put},
                        {"get(text)", GetEntry},
                        {"size()", Size},
                        {"keySet()", KeySet}},
                       No);

const JavaClass hashMap(
    "java.util.HashMap",
    {{"new()"}, {"put(text, text)", Put}, {"get(text)", GetEntry}, {"size()", Size}, {"keySet()", KeySet}}, No);

const JavaClass arrayList("java.util.ArrayList",
                          {{"size()", [](const JavaCall& call) { return int(WholeValue(call).AsList().size()); }},
                           {"get(int)",
                            [](const JavaCall& call) {
                                const JavaArguments items = WholeValue(call).AsList();
                                // A negative index turns into a huge unsigned one, so the one
                                // comparison below catches both ends: with three items, -1 throws
                                // just as 3 does.
                                const auto index = size_t(call[0].AsInt());
                                if (index >= items.size()) throw JavaError("No entry " + std::to_string(index));
                                return items[index];
                            }},
                           {"toArray()", WholeValue}},
                          No);

const JavaClass object("java.lang.Object", {{"new()"}, {"toString()", ToString}}, No);
const JavaClass string("java.lang.String", {{"new(text)", KeepValue}, {"toString()", ToString}}, No);
const JavaClass exception("java.lang.Exception", {{"new(text)", KeepValue}, {"getMessage()", WholeValue}}, No);
const JavaClass intent("android.content.Intent", {{"new()"}, {"new(text)", KeepValue}}, No);

// Gives a plain list of nulls and ignores the element class: a length of 3 gives three nulls, a
// negative one an empty list.
const JavaClass array("java.lang.reflect.Array",
                      {{"static newInstance(object, int)",
                        [](const JavaCall& call) { return JavaArguments(size_t(std::max(call[1].AsInt(), 0))); }}},
                      No);

const JavaClass displayMetrics("android.util.DisplayMetrics",
                               {{"new()",
                                 [](const JavaCall& call) {
                                     // The class declares no field forms, so these entries are
                                     // what makes both names readable. An object made by
                                     // NewJavaObject skips this, and reading "xdpi" from it throws
                                     // unless a script answers.
                                     call.self.Object()->fields = {{"xdpi", 0.0f}, {"ydpi", 0.0f}};
                                 }}},
                               No);

}  // namespace
}  // namespace engine
