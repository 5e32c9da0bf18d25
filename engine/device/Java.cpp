/*
 * Answers calls to the phone's classes from a table of member forms and the functions behind them.
 * JavaClass objects fill the table; Java::Class and Java::Create check a name against it and give
 * out references. A call through a reference first remembers the listeners among its arguments,
 * then Ask looks up the answer, a script before a declared member, notes the call in the journal
 * and runs it. One lock guards the lookups. Listeners are forgotten with a restart, scripts and
 * removed classes only with a new phone, while declared classes stay.
 */
#include "engine/core/Journal.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/JavaClass.h"

namespace engine {

namespace {

struct Member {
    std::string name;
    bool isStatic = false, isField = false;
    std::vector<std::string> kinds;
    JavaAnswer answer;
    bool isJournalled = true;
};

/// Reads "static logEvent(text, object)".
Member ReadForm(std::string_view form) {
    Member member;
    constexpr std::string_view marker = "static ";
    member.isStatic = form.starts_with(marker);
    if (member.isStatic) form.remove_prefix(marker.size());
    const size_t open = form.find('(');
    member.isField = open == std::string_view::npos;
    member.name = form.substr(0, open);
    if (member.isField) return member;
    // For "logEvent(text, object)" the brackets are at 8 and 21, which leaves the 12 characters
    // "text, object" and so two kinds. The separator is a comma with one space; without the space
    // both would be read as one kind.
    std::string_view kinds = form.substr(open + 1, form.find(')') - open - 1);
    while (!kinds.empty()) {
        const size_t comma = kinds.find(", ");
        member.kinds.emplace_back(kinds.substr(0, comma));
        kinds.remove_prefix(comma == std::string_view::npos ? kinds.size() : comma + 2);
    }
    return member;
}

/// All that the phone knows.
struct Phone {
    std::mutex lock;
    std::map<std::string, std::vector<Member>, std::less<>> classes;
    std::map<std::pair<std::string, std::string>, JavaAnswer> scripts;  ///< by class and member
    std::set<std::string, std::less<>> scripted, removed;
    std::map<std::string, JavaListener, std::less<>> listeners;  ///< the last one of each class
};
// Made on first use, so JavaClass objects in other source files can register during static
// initialization in whatever order they come.
Phone& ThePhone() {
    static auto* phone = new Phone;
    return *phone;
}

void ForgetListeners() {
    decltype(Phone::listeners) dropped;  // destroyed without the lock
    std::lock_guard guard(ThePhone().lock);
    dropped.swap(ThePhone().listeners);
}
RESTART_HOOK(RestartStage::Services, ForgetListeners);

void ForgetScripts() {
    decltype(Phone::scripts) dropped;
    std::lock_guard guard(ThePhone().lock);
    dropped.swap(ThePhone().scripts);
    ThePhone().scripted.clear();
    ThePhone().removed.clear();
}
RESTART_HOOK(RestartStage::NewPhone, ForgetScripts);

std::atomic<int> liveRefs{0};

bool Fits(const Member& member, const JavaArguments& arguments, bool widened) {
    if (member.kinds.size() != arguments.size()) return false;
    for (size_t i = 0; i < arguments.size(); ++i)
        if (!arguments[i].Fits(member.kinds[i], widened)) return false;
    return true;
}

/// The form whose parameters fit exactly, else one that takes the numbers widened.
const Member* FindForm(const std::vector<Member>& members, const JavaObject& self, std::string_view name,
                       const JavaArguments* arguments) {
    const bool wantsStatic = self.isClass;
    // The outer loop makes an exact fit win over the order of declaration: an int given to f(long)
    // and f(int) picks f(int), even if f(long) was declared first.
    for (const bool widened : {false, true})
        for (const Member& member : members)
            if (member.name == name && member.isStatic == wantsStatic && member.isField == !arguments &&
                (!arguments || Fits(member, *arguments, widened)))
                return &member;
    return nullptr;
}

// The package is cut off: "com.halvorn.adquality.AdQuality" gives "AdQuality". A name without a
// dot stays whole, since npos + 1 is 0. The list's own outer brackets become those of the call.
void RecordJavaCall(const JavaObject& self, std::string_view method, const JavaArguments& arguments) {
    std::string values = JavaValue(arguments).CallText();
    values.front() = '(';
    values.back() = ')';
    Journal::Add(Journal::Kind::Java,
                 self.className.substr(self.className.rfind('.') + 1) + "." + std::string(method) + values);
}

/// Fields are asked without arguments.
JavaValue Ask(const JavaRef& ref, std::string_view name, const JavaArguments* arguments) {
    const JavaObject& self = *ref.Object();
    // Copied under the lock and run after it is released, because an answer may itself use the
    // bridge and take the same lock. An unknown member throws before the journal is written; an
    // answer that throws has already been noted.
    JavaAnswer answer;
    bool isJournalled = true;
    {
        Phone& phone = ThePhone();
        std::lock_guard guard(phone.lock);
        const auto script = phone.scripts.find({self.className, std::string(name)});
        const auto known = phone.classes.find(self.className);
        const Member* member = known == phone.classes.end() ? nullptr : FindForm(known->second, self, name, arguments);
        if (script != phone.scripts.end())
            answer = script->second;
        else if (member)
            answer = member->answer;
        else
            throw JavaError(self.className + " has no " + std::string(name) +
                            (arguments ? " for " + JavaValue(*arguments).CallText() : ""));
        // A script takes over the answer, but a declared form that fits still decides about the
        // journal. Without such a form the call is noted.
        if (member) isJournalled = member->isJournalled;
    }
    if (arguments && isJournalled) RecordJavaCall(self, name, *arguments);
    return answer({ref, arguments ? *arguments : JavaArguments()});
}

void RememberListener(const std::string& className, const JavaArguments& arguments) {
    for (const JavaValue& value : arguments)
        if (!value.IsNull() && value.Fits("listener", false)) {
            // Declared before the guard, so a replaced listener, swapped into it, is destroyed
            // after the lock is released. With several listeners in one call the last one stays.
            JavaListener listener = value.AsListener();
            std::lock_guard guard(ThePhone().lock);
            const auto [place, isNew] = ThePhone().listeners.try_emplace(className, listener);
            if (!isNew) std::swap(place->second, listener);
        }
}

JavaError NullObject(std::string_view member) {
    return JavaError("Null object asked for " + std::string(member));
}

}  // namespace

JavaClass::JavaClass(std::string name, const std::vector<Member>& members, Journalled journalled) {
    // A name that is declared twice adds to the same list, and among equal fits the earlier form
    // wins.
    auto& known = ThePhone().classes[std::move(name)];
    for (const Member& given : members) {
        auto member = ReadForm(given.form);
        member.answer = given.answer;
        member.isJournalled = journalled == Journalled::Yes;
        known.push_back(std::move(member));
    }
}

// Counts itself in `liveRefs`. Copies of a JavaRef share one Hold and count once; a second JavaRef
// made from the same object counts again.
struct JavaRef::Hold {
    std::shared_ptr<JavaObject> object;
    explicit Hold(std::shared_ptr<JavaObject> object) : object(std::move(object)) { ++liveRefs; }
    Hold(const Hold&) = delete;
    ~Hold() { --liveRefs; }
};

JavaRef::JavaRef(std::shared_ptr<JavaObject> object) {
    if (object) hold = std::make_shared<const Hold>(std::move(object));
}
JavaObject* JavaRef::Object() const {
    return hold ? hold->object.get() : nullptr;
}

JavaValue JavaRef::Run(std::string_view method, JavaArguments arguments) const {
    if (!hold) throw NullObject(method);
    // Comes before Ask, so that the answer can already find the listener under its class.
    RememberListener(Object()->className, arguments);
    return Ask(*this, method, &arguments);
}

JavaValue JavaRef::Field(std::string_view name) const {
    if (!hold) throw NullObject(name);
    // The object's own value comes before a declared field: "xdpi" of a new DisplayMetrics is
    // found here and never reaches Ask.
    const JavaValue* own = Object()->fields.Find(std::string(name));
    return own ? *own : Ask(*this, name, nullptr);
}

JavaRef NewJavaObject(std::string_view className, JavaValue value) {
    return JavaRef(
        std::make_shared<JavaObject>(JavaObject{.className = std::string(className), .value = std::move(value)}));
}
JavaValue OwnJavaClass(const JavaCall& call) {
    return NewJavaObject(call.self.Object()->className);
}

JavaRef Java::Class(std::string_view name) {
    {
        Phone& phone = ThePhone();
        std::lock_guard guard(phone.lock);
        if (phone.removed.contains(name) || !(phone.classes.contains(name) || phone.scripted.contains(name)))
            throw JavaError("The phone has no class " + std::string(name));
    }
    return JavaRef(std::make_shared<JavaObject>(JavaObject{.className = std::string(name), .isClass = true}));
}

JavaRef Java::Create(std::string_view name, JavaArguments arguments) {
    // Called only for its exception when the class is missing. The object exists before "new"
    // runs, so a constructor can fill it through `self`; if its answer is null, this object is
    // given out, else the one it returned. A class without a fitting "new" throws.
    Class(name);
    const JavaRef made = NewJavaObject(name);
    RememberListener(std::string(name), arguments);
    const JavaValue other = Ask(made, "new", &arguments);
    return other.IsNull() ? made : other.AsRef();
}

int Java::LiveRefs() {
    return liveRefs;
}

void Java::Script(std::string_view className, std::string_view method, JavaAnswer answer) {
    Phone& phone = ThePhone();
    std::lock_guard guard(phone.lock);
    phone.scripted.emplace(className);
    // The former answer ends up in the parameter, which outlives the guard, so it is destroyed
    // without the lock.
    std::swap(phone.scripts[{std::string(className), std::string(method)}], answer);
}

// Only Class and Create look at this, and it wins over a script. References made earlier still get
// answers.
void Java::Remove(std::string_view className) {
    std::lock_guard guard(ThePhone().lock);
    ThePhone().removed.emplace(className);
}

std::optional<JavaListener> Java::Listener(std::string_view className) {
    std::lock_guard guard(ThePhone().lock);
    const auto found = ThePhone().listeners.find(className);
    return found == ThePhone().listeners.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace engine
