/*
 * Evaluates curves and gradients at points whose results can be worked out by hand. The cases
 * cover the way between keys, the time outside them, weighted tangents, and keys that are moved or
 * smoothed.
 */
#include <gtest/gtest.h>

#include "engine/math/Curve.h"

using namespace engine;

TEST(Curves, GoThroughTheirKeys) {
    EXPECT_EQ(Curve().Evaluate(3), 0);
    EXPECT_EQ(Curve::Constant(7).Evaluate(-3), 7);
    EXPECT_FLOAT_EQ(Curve::Linear(0, 1, 2, 5).Evaluate(0.5f), 2);
    // Flat tangents give 3t² - 2t³, here 0.1875 - 0.03125.
    EXPECT_FLOAT_EQ(Curve::EaseInOut(0, 0, 1, 1).Evaluate(0.25f), 0.15625f);
    const Curve overshooting({{0, 0, 0, 10}, {1, 0, 10, 0}});
    EXPECT_GT(overshooting.Evaluate(0.3f), 0.5f);  // values are not clamped

    constexpr float endless = std::numeric_limits<float>::infinity();
    // Infinite tangents hold a value until the next key. The keys are passed out of order and must
    // be sorted.
    const Curve steps({{1, 20, endless, endless}, {0, 10, endless, endless}});
    EXPECT_EQ(steps.Evaluate(0.99f), 10);
    EXPECT_EQ(steps.Evaluate(1), 20);
}

TEST(Curves, GoOnOutsideAsTheyAreTold) {
    Curve curve = Curve::Linear(1, 10, 3, 30);
    EXPECT_FLOAT_EQ(curve.Evaluate(0), 10);
    EXPECT_FLOAT_EQ(curve.Evaluate(9), 30);
    curve.before = Curve::Outside::Mirror;
    curve.after = Curve::Outside::Repeat;
    // Mirrored at the first key, 0.5 reads as 1.5. Repeating after the last key, 3.5 does too.
    EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 15);
    EXPECT_FLOAT_EQ(curve.Evaluate(3.5f), 15);
}

TEST(Curves, WeightsBendTheWayBetweenTwoKeys) {
    Curve curve = Curve::Linear(0, 0, 1, 1);
    for (CurveKey& key : curve.keys) key.weighted = true, key.inWeight = key.outWeight = 1 / 3.0f;
    // Weights of one third give the same curve as no weights.
    EXPECT_NEAR(curve.Evaluate(0.3f), 0.3f, 1e-5f);
    curve.keys[0].out = 0;
    curve.keys[0].outWeight = 0.9f;
    EXPECT_LT(curve.Evaluate(0.3f), 0.1f);
}

TEST(Curves, KeysStayInOrderAndSmooth) {
    Curve curve = Curve::Flat({{0, 0}, {1, 1}, {2, 4}});
    // The moved key lands between the others, and its new index is returned.
    EXPECT_EQ(curve.SetKey(0, {1.5f, 2}), 1);
    EXPECT_EQ(curve.keys[0].value, 1);
    curve.SmoothTangents(1);
    // The slopes to the neighbours are 2 and 4.
    EXPECT_FLOAT_EQ(curve.keys[1].in, 3);
    curve.SmoothTangents(2);
    EXPECT_FLOAT_EQ(curve.keys[2].in, 4);
}

TEST(Gradients, BlendColourAndAlphaApart) {
    Gradient gradient;
    gradient.colors = {{0, Color::Red}, {1, Color::Blue}};
    gradient.alphas = {{0.5f, 1}, {1, 0}};
    // The first alpha key is at 0.5, so its alpha holds before that.
    EXPECT_EQ(gradient.Evaluate(0.25f), Color(0.75f, 0, 0.25f, 1));
    EXPECT_EQ(gradient.Evaluate(0.75f), Color(0.25f, 0, 0.75f, 0.5f));
    EXPECT_EQ(gradient.Evaluate(5), Color(0, 0, 1, 0));
}
