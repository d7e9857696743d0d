#include "engine/value/json.h"
#include <gtest/gtest.h>

namespace Korvastel {

static std::string Reread(std::string_view text) {
    Value value;
    Json::ReadError error;
    return Json::Read(text, value, &error) ? Json::Write(value) : "error: " + error.message;
}

TEST(Json, WritesTheExactStoredForm) {
    auto hash = std::make_shared<Json::Hash>();
    hash->Set("b", 0.1f);
    hash->Set("a", List{1.0f, 2.5f, 0.00001f});
    hash->Set("b", int32_t(3)); // keeps its place
    const std::pair<Value, const char*> cases[] = {
        {Value(), "null"}, {true, "true"}, {int32_t(-3), "-3"}, {int64_t(9007199254740993), "9007199254740993"},
        {0.1f, "0.1"}, {1.0f / 3, "0.3333333"}, {1.0 / 3, "0.333333333333333"}, {2.5, "2.5"}, {0.00001, "1E-05"}, {0.0001, "0.0001"},
        {1e8f, "1E+08"}, {1234567.0f, "1234567"}, {5.0, "5"}, {-0.0, "0"}, {0.1 + 0.2, "0.3"}, {1e300, "1E+300"},
        {"caf\u00e9\t\"/\\\v\x7f", "\"caf\\u00e9\\t\\\"/\\\\\\u000b\\u007f\""}, {"\U0001F600", "\"\\ud83d\\ude00\""},
        {hash, "{\"b\":3,\"a\":[1,2.5,1E-05]}"}, {std::make_shared<Json::Hash>(), "{}"}, {List(), "[]"},
    };
    for (auto& [value, text] : cases) EXPECT_EQ(Json::Write(value), text);
}

TEST(Json, ReadsWhatOthersWrite) {
    const std::pair<const char*, const char*> cases[] = {
        {" {\"a\":1, \"a\":2}\n tail", "{\"a\":2}"},
        {"[5, -3, 5.0, -0.5, 1e5, 1.5E-05, true, null]", "[5,-3,5,-0.5,100000,1.5E-05,true,null]"},
        {"99999999999999999999", "1E+20"},
        {"\"\\u0041\\ud83d\\ude00\\/\"", "\"A\\ud83d\\ude00/\""},
        {"\"cut \\ud83d here \\\\ud83d\"", "\"cut \\ufffd here \\\\ud83d\""}, // a lone surrogate, and a text that only looks like one
        {"\"\xff\xc3\"", "\"\\ufffd\\ufffd\""},
    };
    for (auto& [text, written] : cases) EXPECT_EQ(Reread(text), written);
    Value value;
    ASSERT_TRUE(Json::Read("[5, 5.0]", value));
    EXPECT_EQ((*value.list())[0].kind(), Value::Kind::Int64);
    EXPECT_EQ((*value.list())[1].kind(), Value::Kind::Double);
}

TEST(Json, RefusesWhatIsNoWholeObject) {
    EXPECT_TRUE(Json::Hash::FromString("")->empty());
    for (const char* text : {" ", "[]", "\"a\"", "{\"a\":1", "{\"a\"}", "no"}) EXPECT_EQ(Json::Hash::FromString(text), nullptr) << text;
    EXPECT_EQ(Reread(std::string(100'000, '[')), "error: Nested too deeply.");
    Json::ReadError error;
    Value value;
    EXPECT_FALSE(Json::Read("{\n  \"a\": 1\n} x", value, &error, true));
    EXPECT_EQ(error.line, 3);
    EXPECT_EQ(error.column, 3);
}

TEST(Hash, FindsAndRemovesAmongManyKeys) {
    Json::Hash hash;
    for (int i = 0; i < 100; ++i) hash.Set("key" + std::to_string(i), i);
    EXPECT_TRUE(hash.Remove("key50"));
    EXPECT_FALSE(hash.Remove("key50"));
    EXPECT_EQ(hash.Find("key50"), nullptr);
    EXPECT_EQ(*hash.Find("key99"), Value(99));
    EXPECT_EQ(hash.size(), 99u);
    EXPECT_EQ((hash.begin() + 50)->key, "key51");
}

} // namespace Korvastel
