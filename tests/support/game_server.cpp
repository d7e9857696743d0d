#include "tests/support/game_server.h"
#include "engine/content/resources.h"
#include "engine/value/format.h"
#include "framework/core/json/json_values_utils.h"
#include "game/analytics/tarvo/tarvo.h"
#include "game/app/server/game_server_utils.h"
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Korvastel::Test {

using Json::JsonValuesUtils;

GameServer::GameServer() {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw std::runtime_error("no pair of sockets");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    for (int stream : {STDIN_FILENO, STDOUT_FILENO}) posix_spawn_file_actions_adddup2(&actions, ends[1], stream);
    const char* arguments[] = {KORVASTEL_GAME_SERVER, "0", nullptr};
    int error = posix_spawn(&_process, arguments[0], &actions, nullptr, const_cast<char**>(arguments), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    _socket = ends[0];
    if (error != 0 || (_url = ReadLine()).empty()) throw std::runtime_error("the game server doesn't start");
}

GameServer::~GameServer() {
    close(_socket); // the end of its input
    waitpid(_process, nullptr, 0);
}

std::string GameServer::ReadLine() {
    std::string line;
    for (char letter; read(_socket, &letter, 1) == 1 && letter != '\n';) line += letter;
    return line;
}

HashPtr GameServer::Tell(const std::string& line) {
    std::string text = line + '\n';
    if (write(_socket, text.data(), text.size()) != static_cast<ssize_t>(text.size())) throw std::runtime_error("the game server has ended");
    auto answer = Json::Hash::FromString(ReadLine());
    std::string error = JsonValuesUtils::GetString(answer, "error");
    if (!answer || !error.empty()) throw std::invalid_argument(line + ": " + error);
    return answer;
}

std::vector<HashPtr> GameServer::Requests(const std::string& command) {
    std::vector<HashPtr> requests;
    auto answer = Tell(Format(R"({{"requests":"{0}"}})", command));
    for (HashPtr request : JsonValuesUtils::GetChildren(answer, "requests")) requests.push_back(request);
    return requests;
}

void UseServer(const std::string& url) {
    size_t port = url.rfind(':');
    auto& settings = DB::DBList::GetItem<KX::Server::GameServerSettings>();
    settings.mainHost = {url.substr(0, port), std::atoi(url.c_str() + port + 1)};
    settings.debugHosts.clear();
    if (auto* reports = Resources::Load<KX::Analytics::Tarvo::TarvoSettings>(KX::Analytics::Tarvo::TarvoSettings::Path)) reports->url = url;
}

} // namespace Korvastel::Test
