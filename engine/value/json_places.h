#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Korvastel::Json {

// Where the parts of a text stand, for messages. A part is named by the way down to it: "objects[2].components[0].speed".
class Places {
public:
    explicit Places(std::string_view text);
    // Counted from 1. For a part that isn't there, that of the nearest one around it.
    int LineOf(std::string_view path) const;
    // Members that stand twice in their object: only the last one counts.
    struct Double {
        std::string path;
        int line;
    };
    const std::vector<Double>& doubled() const { return _doubled; }
private:
    friend class PlaceFinder;
    std::map<std::string, int, std::less<>> _lines;
    std::vector<Double> _doubled;
};

} // namespace Korvastel::Json
