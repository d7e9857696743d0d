#include "engine/content/resources.h"
#include "engine/app/log.h"
#include "engine/app/process_state.h"
#include "engine/scene/guard.h"
#include "engine/time/frame.h"
#include <filesystem>
#include <fstream>
#include <sstream>

namespace Korvastel {

namespace fs = std::filesystem;

namespace {

struct Place { // one path
    std::vector<std::string> files;
    std::vector<ObjectPtr> assets;
    bool loaded = false;
};
struct Waiting {
    std::string path;
    Callback<const std::vector<ObjectPtr>&> answer;
};
struct Package {
    std::string folder;
    std::map<std::string, Place, std::less<>> places;
    std::map<std::string, std::string> added; // files that are not on the disk
    std::vector<Waiting> waiting;
};
Package package;
const ProcessReset reset([] { package = {}; });

std::map<std::string, AssetImporter::Import>& Importers() {
    static std::map<std::string, AssetImporter::Import> importers;
    return importers;
}

// The endings begin at the first point of the file's name.
std::string PathOf(const std::string& file) {
    size_t name = file.find_last_of('/') + 1;
    return file.substr(0, file.find('.', name));
}

void Register(const std::string& file) {
    auto& files = package.places[PathOf(file)].files;
    auto at = std::lower_bound(files.begin(), files.end(), file);
    if (at == files.end() || *at != file) files.insert(at, file);
}

void ImportFile(const std::string& file, std::vector<ObjectPtr>& assets) {
    size_t name = file.find_last_of('/') + 1;
    for (size_t point = file.find('.', name); point != std::string::npos; point = file.find('.', point + 1)) {
        auto importer = Importers().find(file.substr(point));
        if (importer == Importers().end()) continue;
        std::string content;
        if (!Resources::ReadFile(file, content)) return Log::Error("{0} can't be read; it is left out.", file);
        size_t first = assets.size();
        Guard(nullptr, file.c_str(), [&] { importer->second(file, content, assets); });
        for (size_t i = first; i < assets.size(); ++i)
            if (auto* asset = Cast<Asset>(*assets[i])) {
                asset->resourcePath = PathOf(file);
                if (asset->name().empty()) asset->setName(asset->resourcePath.substr(name));
            }
        return;
    }
}

void AnswerWaiting() {
    for (auto& request : std::exchange(package.waiting, {}))
        Guard(nullptr, "Resources.LoadLater", [&] { request.answer(Resources::LoadAll(request.path)); });
}
const FrameHook answers(FrameStage::Answers, &AnswerWaiting);

void ImportText(const std::string&, const std::string& content, std::vector<ObjectPtr>& assets) {
    auto text = Make<TextAsset>();
    text->text = content;
    assets.push_back(text);
}
const AssetImporter plainText(".txt", &ImportText), jsonText(".json", &ImportText);

} // namespace

static std::map<const std::type_info*, Object& (*)()>& StandIns() {
    static std::map<const std::type_info*, Object& (*)()> standIns;
    return standIns;
}
StandIn::StandIn(const std::type_info& type, Object& (*make)()) { StandIns()[&type] = make; }
Object* StandIn::For(const std::type_info& type) {
    auto known = StandIns().find(&type);
    return known == StandIns().end() ? nullptr : &known->second();
}

AssetImporter::AssetImporter(const char* ending, Import import) { Importers()[ending] = import; }

bool Resources::Open(const std::string& folder) {
    std::error_code error;
    fs::recursive_directory_iterator files(folder, error);
    if (error) {
        Log::Error("The content folder \"{0}\" can't be read: {1}.", folder, error.message());
        return false;
    }
    package.folder = folder;
    for (auto& file : files)
        if (file.is_regular_file() && !file.path().filename().string().starts_with('.')) Register(fs::relative(file.path(), folder).generic_string());
    return true;
}

const std::vector<ObjectPtr>& Resources::LoadAll(std::string_view path) {
    static const std::vector<ObjectPtr> none;
    auto found = package.places.find(path);
    if (found == package.places.end()) return none;
    auto& place = found->second;
    if (!std::exchange(place.loaded, true)) // set first: assets may refer to one another
        for (auto& file : place.files) ImportFile(file, place.assets);
    return place.assets;
}

void Resources::LoadLater(std::string path, Callback<const std::vector<ObjectPtr>&> answer) { package.waiting.push_back({std::move(path), std::move(answer)}); }
bool Resources::Exists(std::string_view path) { return package.places.contains(path); }

std::vector<std::string> Resources::Paths(std::string_view folder) {
    std::vector<std::string> paths;
    for (auto& [path, place] : package.places)
        if (folder.empty() || (path.starts_with(folder) && path.size() > folder.size() && path[folder.size()] == '/')) paths.push_back(path);
    return paths;
}

void Resources::AddFile(const std::string& file, std::string text) {
    Register(file);
    package.places[PathOf(file)].loaded = false;
    package.places[PathOf(file)].assets.clear();
    package.added[file] = std::move(text);
}

bool Resources::ReadFile(const std::string& file, std::string& content) {
    auto added = package.added.find(file);
    if (added != package.added.end()) {
        content = added->second;
        return true;
    }
    std::ifstream stream(package.folder + '/' + file, std::ios::binary);
    std::ostringstream whole;
    if (!stream || !(whole << stream.rdbuf() || stream.peek() == EOF)) return false;
    content = std::move(whole).str();
    return true;
}

KORVASTEL_TYPE(Asset, "Korvastel.Engine") { type.Property("name", &Asset::name); }
KORVASTEL_TYPE(TextAsset, "Korvastel.Engine") { type.Property("text", &TextAsset::text); }

} // namespace Korvastel
