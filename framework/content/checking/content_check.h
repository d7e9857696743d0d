#pragma once
#include <string>
#include <vector>

namespace Korvastel::DB {

// Reads everything in the content package as the game would, and tells what is wrong with it. Writes the index of all content
// items, in which new items get a guid that stays with them. What else a subsystem asks of its content: own_checks.h.
class ContentCheck {
public:
    struct Result {
        std::vector<std::string> mistakes; // each with its file, line and member
        std::vector<std::string> notes;    // what was decided for the author
        int items = 0;
        std::string index; // the text of the index file
    };
    // Of the package that is open (engine/content/resources.h), before other things were loaded from it.
    static Result Run();
    static constexpr const char* IndexFile = "DBLoader@Data.asset.json";
};

} // namespace Korvastel::DB
