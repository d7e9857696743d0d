#pragma once
#include <string>

namespace Korvastel::Security {

class SignatureUtils {
public:
    // Whether the owner of the key has signed just this text. Key and signature stand in Base64, the key in the form that stores give out
    // (DER). False, too, for what is no key or no signature.
    static bool Verify(const std::string& text, const std::string& signature, const std::string& publicKey);
    // Tells texts apart without telling what they say: 64 hexadecimal digits (SHA-256).
    static std::string Hash(const std::string& text);
};

} // namespace Korvastel::Security
