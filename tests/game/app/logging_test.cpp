#include "game/app/logging/debug_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::KX {

TEST(DebugUtils, WritesWhatIsImportantEnough) {
    Log::Capture log;
    DebugUtils::LogFormat(DebugLevel::Debug, "{0}");
    DebugUtils::LogFormat(DebugLevel::Error, "{0} of {1}", 1, 2);
    EXPECT_EQ(log.text(), "<color=#7F7F7F>{0}</color>\n1 of 2\n");
    log.lines.clear();
    DebugUtils::minLevel = DebugLevel::Warning;
    DebugUtils::LogFormat(DebugLevel::Log, "quiet");
    DebugUtils::LogFormat(DebugLevel::Warning, "loud");
    EXPECT_EQ(log.text(), "loud\n");
    EXPECT_EQ(log.lines[0].level, Log::Level::Warning);
}

TEST(DebugUtils, CutsLongLinesBetweenCharacters) {
    std::string letters;
    for (int i = 0; i < 20000; ++i) letters += "ä";
    Log::Capture log;
    DebugUtils::LogFormat(DebugLevel::Log, letters);
    EXPECT_EQ(log.lines[0].text, letters.substr(0, 32000) + "<...>");
    DebugUtils::LogFormat(DebugLevel::Debug, letters);
    EXPECT_EQ(log.lines[1].text, "<color=#7F7F7F>" + letters.substr(0, 2 * (16000 - 15)) + "<...></color>");
}

} // namespace Korvastel::KX
