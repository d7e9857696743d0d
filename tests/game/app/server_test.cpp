#include "framework/content/localisation/db_text.h"
#include "game/app/server/game_server_login.h"
#include "game/app/server/game_server_timer.h"
#include "game/app/server/identifier_controller.h"
#include "tests/game/app/bad_servers.h"
#include "tests/game/app/player_test.h"
#include "tests/support/game_server.h"

namespace Korvastel::KX::Server {

using Test::AddItem;
using Json::JsonValuesUtils;
using Test::ForEachBadServer;
using Test::FramesUntil;
using Test::LoopbackServer;
using Connection = LoopbackServer::Connection;

namespace {

class ServerTest : public Storage::PlayerTest {
protected:
    ServerTest() {
        AddItem("GameServer", R"({"class":"GameServerSettings","_mainHost":{"_host":"http://main"},"_storageSourceReference":"Remote"})");
        AddItem("Remote", R"({"class":"StorageSourceInfo","key":"server"})");
        AddItem("SeasonObserver", R"({"class":"StorageObserverInfo","sourceReference":"Remote","typeName":"Korvastel.KX.Storage.Purse,Test","key":"season"})");
        DB::DBList::Clear();
        auto& app = purse->sceneObject();
        identifier = &app.Add<IdentifierController>();
        identifier->key = "Identifier";
        identifier->Load();
        timer = &app.Add<GameServerTimerController>();
        app.Add<GameServerTimerApi>().attempts = 2;
        app.Add<GameServerLoginApi>();
        login = &app.Add<GameServerLogin>();
    }
    static GameServerSettings& Settings() { return DB::DBList::GetItem<GameServerSettings>(); }
    static void Ask(const LoopbackServer& server) { Korvastel::Test::UseServer(server.url()); }
    template<class Job> static auto Send(std::shared_ptr<Job> job) {
        job->Start();
        EXPECT_TRUE(FramesUntil([&] { return job->done(); }));
        return job->result();
    }
    bool LogIn() {
        std::optional<bool> result;
        login->Clear();
        login->Login([&](bool success) { result = success; });
        EXPECT_TRUE(login->loginInProcess());
        EXPECT_TRUE(FramesUntil([&] { return result.has_value(); }));
        EXPECT_FALSE(login->loginInProcess());
        return result.value_or(false);
    }
    void SyncTime() {
        bool done = false;
        timer->Sync([&] { done = true; });
        EXPECT_TRUE(FramesUntil([&] { return done; }));
    }
    int ServerYear() { return timer->serverTimer().now().parts().year; }

    IdentifierController* identifier;
    GameServerTimerController* timer;
    GameServerLogin* login;
};

} // namespace

TEST_F(ServerTest, TakesTheFirstEnabledHost) {
    auto& settings = Settings();
    EXPECT_EQ(settings.GetHost().host(), "http://main/");
    auto host = [](const char* address, int port, bool enabled) {
        GameServerSettings::DebugHost host;
        host.address = address;
        host.port = port;
        host.enabled = enabled;
        return host;
    };
    settings.debugHosts = {host("http://off", 80, false), host("http://first", 8080, true), host("https://second", 443, true)};
    EXPECT_EQ(settings.GetHost().host(), "http://first:8080/");
}

TEST_F(ServerTest, TellsWhatWentWrong) {
    DB::DBText::SetText("ServerError", "Server error");
    DB::DBText::SetText("ServerError503", "The server is busy");
    struct Case {
        int status;
        const char* body;
        std::optional<GameServerExceptionType> type;
        const char* text; // of the exception, or the JSON
    };
    constexpr auto http = GameServerExceptionType::HttpError;
    const Case cases[] = {{200, R"({"a":1} )", {}, R"({"a":1})"}, {200, "", {}, ""}, {200, "[1]", {}, ""}, {503, "{}", http, "The server is busy"},
                          {500, "", http, "Server error: 500"}, {404, "gone", http, "Error 404\ngone"}};
    for (auto& expected : cases) {
        LoopbackServer server([&](const LoopbackServer::Request&, Connection& connection) { connection.Reply(expected.status, expected.body); });
        Ask(server);
        auto response = Send(GameServerUtils::CreateRequestJob("any"));
        EXPECT_EQ(response.exception ? std::optional(response.exception->type) : std::nullopt, expected.type) << expected.status;
        EXPECT_EQ(response.exception ? response.exception->text : ToText(response.json), expected.text) << expected.status;
        EXPECT_EQ(server.requests()[0].path + server.requests()[0].body, "/any{}");
        auto read = [](const HashPtr& json) { return "read " + ToText(json); };
        auto [success, data] = Send(GameServerUtils::ConvertResultToDataResponse<std::string>(GameServerUtils::CreateRequestJob("any"), read));
        EXPECT_EQ(success, response.json != nullptr) << expected.status;
        EXPECT_EQ(data, success ? std::string("read ") + expected.text : "") << expected.status;
    }
    Settings().mainHost = {"http://127.0.0.1", 1}; // nobody listens there
    EXPECT_EQ(Send(GameServerUtils::CreateRequestJob("any")).exception->type, GameServerExceptionType::NetworkError);
}

TEST_F(ServerTest, LogsNeitherIdentifiersNorReceipts) {
    LoopbackServer server([](const LoopbackServer::Request& request, Connection& connection) { connection.Reply(200, request.body); });
    Ask(server);
    Settings().logsEnabled = true;
    auto job = GameServerUtils::CreateRequestJob("messages/list");
    GameServerUtils::AddDefaultInput(*job);
    job->request.json->Set("receipt", R"({"signed":"paid"})");
    Log::Capture log;
    auto response = Send(job);
    EXPECT_EQ(JsonValuesUtils::GetString(response.json, "id"), identifier->id());
    EXPECT_EQ(JsonValuesUtils::GetString(response.json, "language"), "English");
    EXPECT_TRUE(log.Contains("Start request " + server.url() + "messages/list with params {\"id\":\"*\""));
    EXPECT_FALSE(log.Contains(identifier->id()) || log.Contains("signed"));
}

TEST_F(ServerTest, GivesEachSectionToItsObserver) {
    LoopbackServer server([](const LoopbackServer::Request&, Connection& connection) {
        connection.Wait(0.05);
        connection.Reply(200, R"({"_sdt":"2031-05-01T00:00:00Z","season":{"gold":7},"unknown":{}})");
    });
    Ask(server);
    EXPECT_TRUE(LogIn());
    EXPECT_TRUE(login->hasLogin());
    EXPECT_EQ(purse->gold, 7);
    EXPECT_EQ(ServerYear(), 2031);
    EXPECT_EQ(server.requests()[0].path, "/login");
    EXPECT_NE(server.requests()[0].body.find(identifier->id()), std::string::npos);
}

TEST_F(ServerTest, SurvivesWhatNobodyCanRead) {
    LoopbackServer server([](const LoopbackServer::Request&, Connection& connection) { connection.Reply(200, R"({"season":{"gold":-7}})"); });
    Ask(server);
    auto read = [](const HashPtr&) -> int32_t { throw std::invalid_argument("a list was expected"); };
    Log::Capture log;
    EXPECT_FALSE(Send(GameServerUtils::ConvertResultToDataResponse<int32_t>(GameServerUtils::CreateRequestJob("any"), read)).success);
    EXPECT_TRUE(log.Contains("a list was expected"));
    EXPECT_TRUE(LogIn());
    EXPECT_EQ(purse->gold, 0);
    EXPECT_TRUE(log.Contains("less than no gold"));
}

TEST_F(ServerTest, GoesOnWithoutAServer) {
    timer->serverTimer().Sync(DateTime::FromDate(2030, 1, 2));
    ForEachBadServer([&](const LoopbackServer& server) {
        Ask(server);
        purse->gold = 5;
        EXPECT_FALSE(LogIn());
        EXPECT_FALSE(login->hasLogin());
        EXPECT_EQ(purse->gold, 0);
        SyncTime();
        EXPECT_FALSE(timer->synced());
        EXPECT_EQ(ServerYear(), 2030);
    });
}

TEST_F(ServerTest, IsAskedAgainWhenThePlayerComesBack) {
    Settings().mainHost = {"http://127.0.0.1", 1}; // nobody listens there
    EXPECT_FALSE(LogIn());
    LoopbackServer server([](const LoopbackServer::Request&, Connection& connection) { connection.Reply(200, R"({"season":{"gold":7}})"); });
    Ask(server);
    for (int visit = 0; visit < 2; ++visit) {
        Frame::AppPause(true);
        Frame::AppPause(false);
        EXPECT_TRUE(FramesUntil([&] { return purse->gold == 7 && !login->loginInProcess(); }));
    }
    EXPECT_EQ(server.requests().size(), 1u);
}

TEST_F(ServerTest, KeepsTheTimeThatItAskedFor) {
    std::string time = R"({"_sdt":"2032-05-01T00:00:00Z"})";
    LoopbackServer server([&](const LoopbackServer::Request& request, Connection& connection) {
        connection.Reply(200, request.path == "/sync/time" ? time : R"({"_sdt":"2031-05-01T00:00:00Z"})");
    });
    Ask(server);
    SyncTime();
    EXPECT_TRUE(timer->synced());
    LogIn();
    EXPECT_EQ(ServerYear(), 2032);
    time = R"({"time":"soon"})";
    SyncTime();
    EXPECT_FALSE(timer->synced());
    EXPECT_EQ(ServerYear(), 2032);
}

TEST_F(ServerTest, KeepsAnIdentifierThatCannotBeRead) {
    std::string id = identifier->id();
    identifier->Load();
    EXPECT_EQ(identifier->id(), id);
    std::filesystem::remove(DataFolder::PathOf("Identifier"));
    std::filesystem::create_symlink("/proc/self/mem", DataFolder::PathOf("Identifier")); // reading it fails
    {
        Log::Capture log;
        identifier->Load();
        EXPECT_EQ(identifier->id(), id); // from the other copy
        std::filesystem::remove(DataFolder::PathOf("Identifier.previous"));
        identifier->Load();
        EXPECT_EQ(identifier->id().size(), 36u);
        EXPECT_NE(identifier->id(), id);
    }
    EXPECT_TRUE(std::filesystem::is_symlink(DataFolder::PathOf("Identifier")));
}

} // namespace Korvastel::KX::Server
