/*
 * Checks the style helpers for panel elements: a bubble gets padding of five pixels above and
 * below and four at its sides. A new label becomes a child of the given parent, or stays alone
 * when that is null.
 */
#include "sdk/foundation/localization/UIElementExtensions.h"

#include <gtest/gtest.h>

namespace panels = engine::panels;
using panels::Px;
using Quorvane::Utility::UIElementExtensions;

TEST(UIElementExtensions, ABubbleIsNarrowerInsideThanHigh) {
    const auto bubble = std::make_shared<panels::Element>();
    UIElementExtensions::MakeElementBubble(*bubble);
    EXPECT_EQ(bubble->style.padding.top, Px(5));
    EXPECT_EQ(bubble->style.padding.bottom, Px(5));
    EXPECT_EQ(bubble->style.padding.left, Px(4));
    EXPECT_EQ(bubble->style.padding.right, Px(4));

    const auto small = UIElementExtensions::AddLabelSmall(bubble.get(), "fps");
    EXPECT_EQ(small->Parent(), bubble.get());
    EXPECT_EQ(small->style.fontSize, 10);
    EXPECT_EQ(UIElementExtensions::AddLabel(nullptr, "alone")->Parent(), nullptr);
}
