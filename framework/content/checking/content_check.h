#pragma once
#include <string>
#include <vector>

namespace Korvastel::DB {

// Reads everything in the content package as the game would, and tells what is wrong with it. Writes the index of all content
// items, in which new items get a guid that stays with them.
class ContentCheck {
public:
    struct Result {
        std::vector<std::string> mistakes; // each with its file and member
        int items = 0;
        std::string index; // the text of the index file
    };
    // Of the package that is open (engine/content/resources.h).
    static Result Run();
    static constexpr const char* IndexFile = "DBLoader@Data.asset.json";
};

} // namespace Korvastel::DB
