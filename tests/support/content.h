#pragma once
#include "engine/content/resources.h"
#include "engine/value/format.h"

namespace Korvastel::Test {

// Puts a content item into the package and into the database's index. Its name is the last part of its path.
inline void AddItem(const std::string& path, const std::string& json, const std::string& guid = "") {
    constexpr const char* file = "DBLoader@Data.asset.json";
    constexpr const char* end = "]}";
    std::string index;
    if (!Resources::ReadFile(file, index)) {
        Resources::AddFile("DBLoader.asset.json", R"({"class":"DBLoaderResources"})");
        index = std::string(R"({"class":"DBLoaderResourcesData","items":[)") + end;
    }
    index.resize(index.rfind(end));
    if (index.back() != '[') index += ",\n";
    index += Format(R"({{"name":"{0}","path":"{1}","guid":"{2}"}})", path.substr(path.rfind('/') + 1), path, guid) + end;
    Resources::AddFile(file, index);
    Resources::AddFile(path + ".asset.json", json);
}

// A form whose root has these components, and more: R"("children":[...])".
inline void AddForm(const std::string& name, const std::string& components, const std::string& more = "", const std::string& layer = "Layer") {
    AddItem(name, R"({"class":"GUIFormInfo","layer":")" + layer + "\"}");
    Resources::AddFile(name + "@Template.template.json", R"({"name":"form","components":[)" + components + "]" + (more.empty() ? "" : ',' + more) + "}");
}

} // namespace Korvastel::Test
