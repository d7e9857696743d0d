#include "engine/app/background.h"
#include "engine/app/data_folder.h"
#include "engine/app/preferences.h"
#include "tests/support/scene_test.h"
#include "tests/support/test_folder.h"
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sys/file.h>
#include <unistd.h>

namespace Korvastel::ServicesTest {

using Test::Frames;

class Services : public testing::Test {
protected:
    Services() { DataFolder::Open(folder.path); }
    Korvastel::Test::TestFolder folder;
};

TEST_F(Services, ReplaceFilesWholeAndKeepTheirOrder) {
    std::string content;
    EXPECT_FALSE(DataFolder::Read("save", content));
    int answers = 0;
    DataFolder::WriteLater("save", "first", [&](bool written) { answers += written; });
    DataFolder::WriteLater("save", "second", [&](bool written) { answers += written; });
    EXPECT_TRUE(DataFolder::Write("save", "third"));
    EXPECT_EQ(answers, 0);
    Frames();
    EXPECT_EQ(answers, 2);
    EXPECT_TRUE(DataFolder::Read("save", content));
    EXPECT_EQ(content, "third");
    EXPECT_THROW(DataFolder::PathOf("../save"), std::invalid_argument);

    std::filesystem::create_directory(folder.path + "/taken");
    Log::Capture log;
    EXPECT_FALSE(DataFolder::Write("taken", "x"));
    EXPECT_TRUE(log.Contains("taken keeps its old content: can't replace the old file: Is a directory."));
    EXPECT_FALSE(DataFolder::Exists("taken.part"));
}

TEST_F(Services, KeepOtherCopiesAndBadFoldersOut) {
    ResetProcessState();
    std::string reason;
    {
        int other = open((folder.path + "/.lock").c_str(), O_RDWR | O_CLOEXEC);
        ASSERT_EQ(flock(other, LOCK_EX), 0);
        Log::Capture log;
        EXPECT_FALSE(DataFolder::Open(folder.path, &reason));
        EXPECT_NE(reason.find("open already"), std::string::npos);
        close(other);
        std::ofstream(folder.path + "/file") << "x";
        EXPECT_FALSE(DataFolder::Open(folder.path + "/file/data", &reason));
        EXPECT_NE(reason.find("can't be written"), std::string::npos);
    }
    EXPECT_TRUE(DataFolder::Open(folder.path));
    EXPECT_TRUE(DataFolder::Open(folder.path)); // by the same copy
}

TEST_F(Services, KeepPreferencesAndSetBrokenOnesAside) {
    Preferences::SetText("language", "Arabic");
    Preferences::SetInt("muted", 1);
    Frames();
    ResetProcessState(); // as if it was killed
    DataFolder::Open(folder.path);
    EXPECT_EQ(Preferences::GetText("language"), "Arabic");
    EXPECT_EQ(Preferences::GetInt("muted"), 1);
    EXPECT_EQ(Preferences::GetInt("language", 5), 5);
    EXPECT_EQ(Preferences::GetText("missing"), "");
    ResetProcessState();
    DataFolder::Open(folder.path);
    std::ofstream(folder.path + "/Preferences") << "{\"a";
    Log::Capture log;
    EXPECT_EQ(Preferences::GetInt("muted"), 0);
    EXPECT_TRUE(DataFolder::Exists("Preferences.broken"));
    Preferences::SetInt("muted", 1);
    Frames();
    ResetProcessState();
    DataFolder::Open(folder.path);
    std::filesystem::create_symlink("/proc/self/mem", folder.path + "/Unreadable"); // reading it fails
    std::filesystem::rename(folder.path + "/Unreadable", folder.path + "/Preferences");
    Preferences::SetInt("new", 1);
    Frames();
    EXPECT_FALSE(Preferences::Flush());
    EXPECT_TRUE(std::filesystem::is_symlink(folder.path + "/Preferences"));
}

TEST_F(Services, AnswerOnTheMainThreadInALaterFrame) {
    Frames(); // from now on the clock follows the frames
    std::string order;
    Background::After(0.05, [&] { order += "timer "; });
    Background::After(0, [&] { order += "soon "; });
    Background::Run([] { throw std::runtime_error("no disk"); }, [&] { order += "work "; });
    Background::WaitForWork();
    EXPECT_EQ(order, "");
    Log::Capture log;
    Frames();
    EXPECT_EQ(order, "work soon ");
    EXPECT_TRUE(log.Contains("Background work failed: no disk"));
    Frames(3);
    EXPECT_EQ(order, "work soon timer ");
}

} // namespace Korvastel::ServicesTest
