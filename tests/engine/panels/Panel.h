#pragma once
#include <gtest/gtest.h>

#include "engine/panels/Button.h"
#include "engine/panels/Document.h"
#include "engine/panels/Dropdown.h"
#include "engine/panels/Foldout.h"
#include "engine/panels/ListView.h"
#include "engine/panels/Slider.h"
#include "engine/panels/TextField.h"
#include "tests/support/Screen.h"

namespace panels = engine::panels;

/// An empty document on a screen of 1000 x 2000 layout units, each one pixel.
struct Panel : testing::Test {
    Panel() {
        engine::Device::facts.screenSize = {1000, 2000};
        engine::Device::facts.dpi = 160;
        document = engine::SceneObject::Create("Panel")->Add<panels::Document>();
        document->layout = engine::Make<panels::Layout>();
    }

    /// Adds an element to the root, or to another parent.
    template <class Kind = panels::Element, class... Args>
    std::shared_ptr<Kind> Add(Args&&... args) {
        auto made = std::make_shared<Kind>(std::forward<Args>(args)...);
        document->Root()->Add(made);
        return made;
    }

    /// A finger over the middle of an element.
    static Finger FingerOn(const panels::Element& element) {
        const engine::Vector2 middle = element.WorldArea().Center();
        return Finger().At(middle.x, 2000 - middle.y);
    }
    static void Click(const panels::Element& element) { FingerOn(element).Down().Up(); }

    panels::Document* document;
};
