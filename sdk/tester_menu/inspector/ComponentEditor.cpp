/*
 * Turns what the type registry knows of a component into controls: sliders for float and 32-bit
 * whole fields, toggles for flags, plain labels for other kinds, and buttons for operations
 * without parameters. The controls write through the registry's field and operation entries, using
 * the component's address. Their handlers hold a Ref and check it first, since the component may
 * be gone by then. Labels are written once and don't follow later changes.
 */
#include "sdk/tester_menu/inspector/ComponentEditor.h"

#include "engine/core/Types.h"
#include "sdk/foundation/config/JsonWriter.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::TesterGUI::Inspector {

/// What the registry's entries refer to.
static void* Whole(Object& component) {
    // A cast to void* yields the start of the complete object, which can differ from the address
    // of its Object part when a class has several bases.
    return dynamic_cast<void*>(&component);
}

/// Engine objects by class and place, records as their fields in brackets, collections by their type.
static std::string TextOf(const ValueType& type, const void* value) {
    if (const EnumType* members = type.Enumeration()) return members->NameOf(type.Whole(value));
    if (type.IsRef()) {
        const Object* object = type.GetObject(value);
        return object ? object->Describe() : "";
    }
    // This relies on the order of the enumerators in Kind: whatever stands up to TimeSpan is
    // written as a JSON value.
    if (type.kind <= Kind::TimeSpan) return Serialization::Json::ObjectValueToString(type, value);
    if (type.kind != Kind::Record || type.Class()->Fields().empty()) return Types::ReadableName(type.cpp);
    std::string text;
    // Nested records recurse, so a record holding 1 and a record of 2 and 3 reads "(1, (2, 3))".
    for (const Field& field : type.Class()->Fields())
        text += (text.empty() ? "" : ", ") + TextOf(*field.type, field.Get(value));
    return "(" + text + ")";
}

/// It does not start at the field's value; whole fields get numbers cut towards zero.
static void AddNumber(IElementFactory& factory, Object& component, const Field& field) {
    const auto slider = factory.AddSlider(field.name);
    if (field.range) {
        slider->SetLow(field.range->first);
        slider->SetHigh(field.range->second);
    }
    // The handler is attached after the limits are set, so setting them can't write to the
    // component. It refers to the registry's field entry, which must outlive the slider.
    slider->changed.Subscribe([changed = Ref<Object>(&component), &field](float, float value) {
        if (!changed) return;
        field.type->SetNumber(field.Get(Whole(*changed)), field.type->IsWhole() ? std::trunc(value) : value);
    });
}

static void AddFlag(IElementFactory& factory, Object& component, const Field& field) {
    const bool now = field.type->Whole(field.Get(Whole(component))) != 0;
    factory.AddToggle(field.name, now, [changed = Ref<Object>(&component), &field](bool value) {
        // Set gets the address of a bool, which fits because AddFields sends nothing but
        // Kind::Bool here.
        if (changed) field.Set(Whole(*changed), &value);
    });
}

void ComponentEditor::AddFields(IElementFactory& factory, Object& component) {
    for (const Field& field : component.GetType().Fields()) {
        if (!field.isPublic || !field.inInspector) continue;
        const Kind kind = field.type->kind;
        if (kind == Kind::Float || kind == Kind::Int32)
            AddNumber(factory, component, field);
        else if (kind == Kind::Bool)
            AddFlag(factory, component, field);
        else
            factory.AddLabel(field.name + ": " + TextOf(*field.type, field.Get(Whole(component))));
    }
}

static void Call(Object& component, const std::string& operation) {
    // An exception from the operation ends here as a log line instead of passing into the button's
    // click handling.
    try {
        component.GetType().Call(Whole(component), operation);
    } catch (const std::exception& error) {
        Log::InfoFormat("[{0}] exception when invoking method from button : {1}", "BasicInspectorFoldout",
                        error.what());
    }
}

void ComponentEditor::AddMethods(IElementFactory& factory, Object& component) {
    factory.AddLabel("Public methods:");
    for (const Operation& operation : component.GetType().Operations())
        if (operation.parameters.empty())
            factory.AddButton(operation.name, [called = Ref<Object>(&component), name = operation.name] {
                if (called) Call(*called, name);
            });
}

}  // namespace Quorvane::TesterGUI::Inspector
