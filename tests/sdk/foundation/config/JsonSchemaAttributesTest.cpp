/*
 * Checks which kinds of field the numeric schema attributes accept and under which keyword a bound
 * appears.
 */
#include "sdk/foundation/config/JsonSchemaAttributes.h"

#include <gtest/gtest.h>

using namespace Quorvane::Serialization::JsonSchema;
using engine::Kind;

TEST(JsonSchemaAttributes, KnowTheFieldsThatTheySuit) {
    const JsonMaximumAttribute maximum;
    EXPECT_TRUE(maximum.Validate(Kind::Int32));
    EXPECT_TRUE(maximum.Validate(Kind::Decimal));
    EXPECT_FALSE(maximum.Validate(Kind::Text));
    EXPECT_FALSE(JsonMinimumAttribute().Validate(Kind::Bool));
    // JSON Schema requires multipleOf to be above zero, so a step of 0 is refused even for a float
    // field.
    EXPECT_FALSE(JsonMultipleOfAttribute(0).Validate(Kind::Float));
    EXPECT_TRUE(JsonMultipleOfAttribute(0.5f).Validate(Kind::Text));
}

TEST(JsonSchemaAttributes, NameTheKeywordOfAnExclusiveBound) {
    JsonMaximumAttribute maximum;
    EXPECT_STREQ(maximum.SchemaPropertyName(), "maximum");
    maximum.Exclusive = true;
    EXPECT_STREQ(maximum.SchemaPropertyName(), "exclusiveMaximum");
}
