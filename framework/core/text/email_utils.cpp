#include "framework/core/text/email_utils.h"
#include "engine/value/format.h"

namespace Korvastel::Extended::Email {

std::string EmailUtils::FormatEmailUrl(std::string_view address, std::string_view subject) { return Format("mailto:{0}?subject={1}", address, subject); }
std::string EmailUtils::FormatEmailUrl(std::string_view address, std::string_view subject, std::string_view body) {
    return Format("mailto:{0}?subject={1}&body={2}", address, subject, body);
}

std::string EmailUtils::EscapeUrl(std::string_view text) {
    static constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    std::string escaped;
    for (char c : text) {
        if (plain.find(c) != std::string_view::npos) escaped += c;
        else escaped += Format("%{0:X2}", static_cast<int>(static_cast<unsigned char>(c)));
    }
    return escaped;
}

} // namespace Korvastel::Extended::Email
