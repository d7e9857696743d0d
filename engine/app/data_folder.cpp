#include "engine/app/data_folder.h"
#include "engine/app/background.h"
#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <unistd.h>

namespace Korvastel {

namespace fs = std::filesystem;

std::string SharedText::ToString() const {
    size_t size = 0;
    for (auto& piece : _pieces) size += piece->size();
    std::string text;
    text.reserve(size);
    for (auto& piece : _pieces) text += *piece;
    return text;
}

static std::string folder;
static const ProcessReset reset([] { folder.clear(); });

bool DataFolder::Open(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    if (error || access(path.c_str(), W_OK) != 0) {
        Log::Error("The data folder \"{0}\" can't be written: {1}.", path, error ? error.message() : std::string(std::strerror(errno)));
        return false;
    }
    folder = path;
    return true;
}

std::string DataFolder::Default() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data) return std::string(data) + "/korvastel";
    const char* home = std::getenv("HOME");
    return (home && *home ? std::string(home) : fs::temp_directory_path().string()) + "/.local/share/korvastel";
}

// Names come from code and content; one that leads out of the folder is a mistake.
std::string DataFolder::PathOf(const std::string& file) {
    if (folder.empty()) throw std::logic_error("There is no open data folder.");
    fs::path relative(file);
    bool outside = file.empty() || relative.is_absolute() || std::find(relative.begin(), relative.end(), "..") != relative.end();
    if (outside) throw std::invalid_argument("\"" + file + "\" is no file of the data folder.");
    return folder + '/' + file;
}

bool DataFolder::Exists(const std::string& file) { return fs::is_regular_file(PathOf(file)); }

bool DataFolder::Read(const std::string& file, std::string& content) {
    std::ifstream stream(PathOf(file), std::ios::binary);
    if (!stream) return false;
    std::ostringstream whole;
    whole << stream.rdbuf();
    if (stream.bad()) return false;
    content = std::move(whole).str();
    return true;
}

// Any thread. Empty when it worked, else the reason.
static std::string ReplaceFile(const std::string& path, const std::string& content, DataFolder::Keep keep) {
    std::string part = path + ".part";
    auto reason = [](const char* what) { return std::string(what) + ": " + std::strerror(errno); };
    int file = open(part.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return reason("can't create the new file");
    std::string error;
    for (size_t written = 0; written < content.size() && error.empty();) {
        ssize_t count = write(file, content.data() + written, content.size() - written);
        if (count >= 0) written += static_cast<size_t>(count);
        else if (errno != EINTR) error = reason("can't write");
    }
    if (error.empty() && fsync(file) != 0) error = reason("can't flush");
    if (close(file) != 0 && error.empty()) error = reason("can't close");
    if (error.empty() && keep == DataFolder::KeepPrevious) { // a second name for the old file, so that there is one at every moment
        std::string previous = path + ".previous", link = previous + ".part";
        unlink(link.c_str());
        if (::link(path.c_str(), link.c_str()) == 0) rename(link.c_str(), previous.c_str());
    }
    if (error.empty() && rename(part.c_str(), path.c_str()) != 0) error = reason("can't replace the old file");
    if (!error.empty()) {
        unlink(part.c_str());
        return error;
    }
    // The new name is only safe once its folder is on the disk too.
    int directory = open(fs::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (directory >= 0) {
        fsync(directory);
        close(directory);
    }
    return {};
}

static bool Report(const std::string& file, const std::string& error) {
    if (!error.empty()) Log::Error("{0} keeps its old content: {1}.", file, error);
    return error.empty();
}

bool DataFolder::Write(const std::string& file, const std::string& content, Keep keep) {
    Background::WaitForWork(); // an older write of the same file must not come last
    return Report(file, ReplaceFile(PathOf(file), content, keep));
}

void DataFolder::WriteLater(const std::string& file, SharedText content, Callback<bool> answer, Keep keep) {
    auto error = std::make_shared<std::string>();
    Background::Run([path = PathOf(file), content = std::move(content), error, keep] { *error = ReplaceFile(path, content.ToString(), keep); },
                    [file, error, answer = std::move(answer)] { answer(Report(file, *error)); });
}

bool DataFolder::Rename(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(PathOf(from), PathOf(to), error);
    return !error;
}
bool DataFolder::Delete(const std::string& file) {
    std::error_code error;
    return fs::remove(PathOf(file), error);
}

} // namespace Korvastel
