#include "engine/device/device.h"
#include "engine/device/input.h"
#include "game/app/cloud/storage_cloud_controller.h"
#include "game/app/server/identifier_controller.h"
#include "tests/game/app/bad_servers.h"
#include "tests/game/app/player_test.h"

namespace Korvastel::KX::Cloud {

using Json::JsonValuesUtils;
using Test::ForEachBadServer;
using Test::Frames;
using Test::FramesUntil;
using Test::LoopbackServer;
using Connection = LoopbackServer::Connection;
using SaveResult = StorageCloudController::SaveResult;

namespace {

class Starter final : public BaseAppComponent, public virtual IRelogin {
public:
    Callback<> login;
    void Relogin(bool, const Callback<>& callback) override {
        login();
        callback();
    }
};
KORVASTEL_TYPE(Starter, "Test") {}

class CloudTest : public Storage::PlayerTest {
protected:
    CloudTest() {
        auto& app = purse->sceneObject();
        auto& identifier = app.Add<Server::IdentifierController>();
        identifier.key = "Identifier";
        identifier.Load();
        api = &app.Add<StorageCloudApi>();
        cloud = &app.Add<StorageCloudController>();
        cloud->exchangeStarted.Add([this] { ++waits; });
        cloud->exchangeFinished.Add([this] { --waits; });
        Login();
        Spend(1);
    }
    SaveResult Exchange(const LoopbackServer& server) {
        api->host = server.url();
        api->host.pop_back();
        std::optional<SaveResult> result;
        cloud->SaveStorage(false, [&](SaveResult answer) { result = answer; });
        EXPECT_EQ(waits, 1);
        EXPECT_TRUE(FramesUntil([&] { return result.has_value(); }));
        EXPECT_EQ(waits, 0);
        return result.value_or(SaveResult::Success);
    }
    static std::string Reply(const std::string& profile) {
        Json::Hash reply;
        reply.Set("sync", true);
        reply.Set("profile", '"' + profile + '"');
        return reply.ToString();
    }
    StorageCloudApi* api;
    StorageCloudController* cloud;
    int waits = 0;
};

const std::string otherState = R"({"sections":[{"name":"purse","data":{"gold":7}}]})";

} // namespace

TEST_F(CloudTest, SendsThePlayersData) {
    LoopbackServer server([](const LoopbackServer::Request&, Connection& connection) { connection.Reply(200, R"({"profile":"ignored"})"); });
    std::string file = File();
    EXPECT_EQ(Exchange(server), SaveResult::Success);
    EXPECT_EQ(File(), file);
    EXPECT_EQ(server.requests()[0].path, "/profile/save");
    auto sent = Json::Hash::FromString(server.requests()[0].body);
    EXPECT_EQ(JsonValuesUtils::GetString(sent, "id"), Server::IdentifierController::registeredId());
    EXPECT_EQ(JsonValuesUtils::GetString(sent, "profile"), '"' + file + '"');
    EXPECT_EQ(JsonValuesUtils::GetString(sent, "fileId"), storage->maintenance().fileId());
    EXPECT_EQ(JsonValuesUtils::GetInt32(sent, "fileIndex"), 1);
}

TEST_F(CloudTest, TakesOverTheServersCopyAfterAListedTransaction) {
    LoopbackServer server([](const LoopbackServer::Request&, Connection& connection) { connection.Reply(200, Reply(otherState)); });
    api->host = server.url() + "v1";
    int logins = 0;
    purse->sceneObject().Add<Starter>().login = [&] {
        EXPECT_EQ(waits, 0);
        purse->gold = 1000; // a late change of the state that is given up
        storage->Write(*purse);
        Frame::AppPause(true);
        storage->SaveStorage(true);
        Background::WaitForWork();
        EXPECT_EQ(File(), otherState);
        Login();
        ++logins;
    };
    Spend(1);
    EXPECT_TRUE(server.requests().empty());
    cloud->transactions = {"Spend"};
    Spend(1);
    ASSERT_TRUE(FramesUntil([&] { return logins == 1; }));
    EXPECT_EQ(purse->gold, 7);
    cloud->transactions.clear();
    EXPECT_TRUE(Spend(2));
    EXPECT_NE(File().find("\"gold\":5"), std::string::npos);
    EXPECT_EQ(server.requests().size(), 1u);
}

TEST_F(CloudTest, KeepsThePlayersDataWhateverTheServerSends) {
    std::string file = File();
    ForEachBadServer([&](const LoopbackServer& server) { EXPECT_EQ(Exchange(server), SaveResult::Error); });
    const char* profiles[] = {"", "null", "{}", R"({"sections":[]})", R"({"sections":{"name":"purse"}})", R"({"sections":[{"name":"purse","data":{"gold")"};
    for (auto* profile : profiles) {
        LoopbackServer server([&](const LoopbackServer::Request&, Connection& connection) { connection.Reply(200, Reply(profile)); });
        EXPECT_EQ(Exchange(server), SaveResult::Error) << profile;
    }
    EXPECT_EQ(File(), file);
    EXPECT_TRUE(Spend(1));
}

TEST_F(CloudTest, KeepsThePlayersDataWhenTheServersCopyCannotBeWritten) {
    LoopbackServer server([](const LoopbackServer::Request&, Connection& connection) { connection.Reply(200, Reply(otherState)); });
    std::filesystem::rename(DataFolder::PathOf("LocalStorage"), DataFolder::PathOf("Elsewhere"));
    std::filesystem::create_directory(DataFolder::PathOf("LocalStorage"));
    {
        Log::Capture log;
        EXPECT_EQ(Exchange(server), SaveResult::Error);
    }
    std::filesystem::remove(DataFolder::PathOf("LocalStorage"));
    EXPECT_TRUE(Spend(1));
    EXPECT_NE(File().find("\"gold\":98"), std::string::npos);
}

TEST_F(CloudTest, CanBeAnsweredByADeveloper) {
    api->setEnabled(false);
    purse->sceneObject().Add<StorageCloudSimulator>();
    Device::SetClipboardText(otherState);
    std::optional<SaveResult> result;
    cloud->SaveStorage(false, [&](SaveResult answer) { result = answer; });
    Input::FeedKey('3', true);
    Frames();
    Input::FeedKey('3', false);
    ASSERT_TRUE(FramesUntil([&] { return result.has_value(); }));
    EXPECT_EQ(result, SaveResult::Restore);
    EXPECT_EQ(File(), otherState);
}

} // namespace Korvastel::KX::Cloud
