#include "engine/animation/animation_curve.h"
#include "tests/support/scene_test.h"

namespace Korvastel::AnimationTest {

class CurveHolder final : public Asset {
public:
    AnimationCurve curve;
};
KORVASTEL_TYPE(CurveHolder, "Test") { type.Field("curve", &CurveHolder::curve); }

static AnimationCurve Read(const std::string& curve) {
    Resources::AddFile("Curve.asset.json", R"({"class":"CurveHolder","curve":)" + curve + "}");
    auto* holder = Resources::Load<CurveHolder>("Curve");
    return holder ? holder->curve : AnimationCurve();
}

TEST(AnimationCurve, GoesThroughItsKeysAndWrapsAtItsEnds) {
    const AnimationCurve line, none = Read("[]"), one = Read("[[2,3]]"), hop = Read("[[0,0],[0.5,1],[1,0]]");
    const AnimationCurve loop = Read(R"({"keys":[[1,0,2],[3,4,2]],"preWrapMode":"PingPong","postWrapMode":"Loop"})");
    const AnimationCurve step = Read("[[1,5],[0,0],[0.5,0],[0.5,5]]"); // put into order; two keys at one time
    const struct {
        const AnimationCurve& curve;
        float time, value;
    } rows[] = {
        {line, -1, 0}, {line, 0.25f, 0.25f}, {line, 7, 1},
        {hop, 0.25f, 0.5f}, {hop, 0.5f, 1}, {hop, 0.6f, 0.896f}, {hop, 1, 0},
        {loop, 2, 2}, {loop, 3, 4}, {loop, 3.5f, 1}, {loop, 8, 2}, {loop, 0.5f, 1}, {loop, -1.5f, 3},
        {step, 0.49f, 0}, {step, 0.5f, 5}, {step, 0.9f, 5},
        {none, 1, 0}, {one, 1, 3}, {line, std::nanf(""), 1},
    };
    for (auto& row : rows) EXPECT_NEAR(row.curve.Evaluate(row.time), row.value, 1e-5f) << &row - rows;
}

TEST(AnimationCurve, BendsByTheWeightsOfItsTangents) {
    auto even = Read("[[0,0,3],[2,1,-1]]");
    auto weighted = even;
    weighted.keys[0].weightedMode = weighted.keys[1].weightedMode = CurveKey::Weighted::Both;
    weighted.keys[0].outWeight = weighted.keys[1].inWeight = 1 / 3.0f;
    for (float time : {0.1f, 0.8f, 1.0f, 1.7f}) EXPECT_NEAR(weighted.Evaluate(time), even.Evaluate(time), 1e-4f);
    weighted.keys[0].outWeight = 1; // keeps its direction for longer
    EXPECT_GT(weighted.Evaluate(0.8f), even.Evaluate(0.8f) + 0.2f);
    even.keys[0].outTangent = INFINITY;
    EXPECT_EQ(even.Evaluate(1.9f), 0);
}

TEST(AnimationCurve, TellsWhatIsWrongWithAKey) {
    Log::Capture log;
    Read(R"([[0,0],[1],{"time":1,"slope":2}])");
    EXPECT_TRUE(log.Contains("Curve.asset.json, line 1: curve[1]: expected a time, a value and perhaps a slope"));
    EXPECT_TRUE(log.Contains("curve[2].slope: unknown field of CurveKey"));
}

} // namespace Korvastel::AnimationTest
