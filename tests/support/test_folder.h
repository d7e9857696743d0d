#pragma once
#include "engine/app/background.h"
#include "engine/app/data_folder.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace Korvastel::Test {

// For the player's files: empty at first, and gone with the test.
class TestFolder {
public:
    TestFolder() { EXPECT_TRUE(mkdtemp(path.data())) << path; }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;
    ~TestFolder() {
        Background::WaitForWork();
        std::filesystem::remove_all(path);
    }
    std::string path = testing::TempDir() + "korvastel-XXXXXX";
};

} // namespace Korvastel::Test
