#pragma once
#include <string>
#include <string_view>

namespace Korvastel::Extended::Email {

class EmailUtils {
public:
    // Subject and body stand in the link as they are given: escape them first.
    static std::string FormatEmailUrl(std::string_view address, std::string_view subject);
    static std::string FormatEmailUrl(std::string_view address, std::string_view subject, std::string_view body);
    static std::string EscapeUrl(std::string_view text);
};

} // namespace Korvastel::Extended::Email
