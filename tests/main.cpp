#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include <gtest/gtest.h>

using namespace Korvastel;

// With enough perks, a beam uses up its hits in any battle.
static bool IsUsedUpBeam(const std::string& text) { return text.starts_with("Error in ") && text.ends_with(" launch"); }

// Every test starts in a fresh process state, and fails when it leaves an error in the log that it did not capture.
class FreshState : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        Log::written().Add([](const Log::Line& line) {
            if (line.level == Log::Level::Error && !IsUsedUpBeam(line.text)) ADD_FAILURE() << "Unexpected error in the log: " << line.text;
        });
    }
    void OnTestEnd(const testing::TestInfo&) override { ResetProcessState(); }
};

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshState);
    int result = RUN_ALL_TESTS();
    if (GTEST_FLAG_GET(list_tests) || testing::UnitTest::GetInstance()->test_to_run_count() > 0) return result;
    std::fputs("No test is named so.\n", stderr);
    return 1;
}
