#pragma once
#include "framework/content/checking/own_checks.h"
#include "framework/content/factory/json_table.h"

namespace Korvastel::DB {

// Checks a section of the balance texts by the JSON table of the class that reads it:
//
//     static const SectionCheck<WaveBalance> waves("waves");
template<class T> class SectionCheck : TextCheck {
public:
    explicit SectionCheck(const char* section) : TextCheck("Data", &CheckSection, section) {}
private:
    static void CheckSection(const Value& json, const IDBItem*, const TellMistake& tell) {
        auto* data = json.If<HashPtr>();
        if (!data || !*data) return tell("", "an object is expected");
        Factory::Json::JsonCheck check;
        Factory::Json::JsonTable::Of(typeid(T)).Check(*data, check);
        for (auto& mistake : check.mistakes) {
            size_t colon = mistake.find(": ");
            if (colon == std::string::npos)
                tell("", mistake);
            else
                tell(mistake.substr(0, colon), mistake.substr(colon + 2));
        }
    }
};

} // namespace Korvastel::DB
