/*
 * Plain values that hang on the description of a settings field, where a tool reads them. Two of
 * them also work something out: a selector offers its choices through Elements and InsertElements,
 * and TypeSelectorAttribute fills Elements from the known classes on each call. The others hold
 * options or nothing at all. No state is shared between them.
 */
#pragma once
#include <string>
#include <vector>

#include "sdk/foundation/config/ReflectionUtility.h"

/// Marks of settings fields that say how editing tools show them. The running game only carries them.
namespace Quorvane {

/// A field that is chosen from a list.
struct SelectorAttribute {
    bool DisplayLabel = true, AllowEmpty = false, AllowManualInput = false, AllowSearch = true,
         SearchCaseSensitive = false;
    std::string EmptyLabel = "<Empty>", UndefinedItemsWarning = "No items found";

    virtual ~SelectorAttribute() = default;
    virtual std::vector<std::string> Elements() const = 0;
    /// Entries beside those.
    virtual std::vector<std::string> InsertElements() const { return {}; }
};

/// The name of a class that derives another one.
struct TypeSelectorAttribute : SelectorAttribute {
    // Must be set before Elements is called, which dereferences it. The pointer isn't owned.
    const engine::Type* BaseType = nullptr;
    // AllTypes lets in abstract classes and interfaces together; IncludeBaseType decides
    // separately about BaseType itself.
    bool IncludeBaseType = false, ShortenTypeNames = false, AllTypes = false;
    std::vector<const engine::Type*> ExcludeDerivingFrom;

    // Turns the inherited default round: other selectors start with AllowSearch true, this one
    // with false.
    TypeSelectorAttribute() { AllowSearch = false; }

    std::vector<std::string> Elements() const override {
        std::vector<std::string> names;
        // The entries carry either name or fullName, so whoever looks a chosen class up again has
        // to expect the same form.
        for (const engine::Type* type :
             Utility::ReflectionUtility::GetInheritingTypes(*BaseType, {.includeAbstract = AllTypes,
                                                                       .includeInterfaces = AllTypes,
                                                                       .excludingDerivingFrom = ExcludeDerivingFrom,
                                                                       .includeBaseType = IncludeBaseType}))
            names.push_back(ShortenTypeNames ? type->name : type->fullName);
        return names;
    }
    std::vector<std::string> InsertElements() const override { return {""}; }
};

namespace Editor {
enum class ListButtons { Swap, Remove, Both, None };
}

// Having no virtual functions, this and the structs below can be filled with braces that name just
// the fields that differ: {.ItemsPerPage = 20} leaves the other defaults in place.
struct ListDrawerConfigurationAttribute {
    bool IncludeElementsCount = true, IncludeSearchBar = true;
    int ItemsPerPage = 5;
    bool DrawAddButton = true;
    Editor::ListButtons FunctionalButtons = Editor::ListButtons::Both;
    bool EnableFoldout = true;
};

struct AssetPathAttribute {
    const engine::Type* ObjectType = nullptr;
    bool ConsumeDragAndDropEvent = false, IncludeExtension = false;
    std::string StripFromPath;
    std::vector<std::string> SearchedDirectories;
    bool AllowEmpty = false, AllowSearch = false;
};
struct ColoredHeaderAttribute {
    std::string Color, Label;
};
struct HighlightIfNullOrEmptyAttribute {
    bool HighlightIfCorrect = false;
};
// These have no fields: the presence of the type on a field is the whole message.
struct DateTimeFormatAttribute {};
struct DirectoryPathAttribute {};
struct DisableEditAttribute {};
struct DisplayAsLabelAttribute {};
struct ResourceObjectPathAttribute {};
struct StreamingAssetsPathAttribute {};
struct TimeSpanFormatAttribute {};

}  // namespace Quorvane
