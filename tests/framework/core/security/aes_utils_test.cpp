#include "engine/app/log.h"
#include "framework/core/security/aes_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::Security {

TEST(AESUtils, GivesBackOnlyWhatWasEncodedWithTheSameKey) {
    for (std::string text : {"x", "exactly 16 bytes", "Привет, мир"}) EXPECT_EQ(AESUtils::Decode(AESUtils::Encode(text, "ключ"), "ключ"), text);

    std::string encoded = AESUtils::Encode("text", "key");
    EXPECT_NE(AESUtils::Encode("text", "key"), encoded);
    std::string changed = encoded;
    changed[30] = changed[30] == 'A' ? 'B' : 'A';
    Log::Capture log;
    std::string result = "old";
    EXPECT_FALSE(AESUtils::TryDecode(encoded, "other key", result));
    EXPECT_EQ(result, "");
    for (auto& bad : {changed, encoded.substr(4), std::string("?"), std::string("===="), std::string("AAAA")}) EXPECT_EQ(AESUtils::Decode(bad, "key"), "") << bad;
    EXPECT_EQ(log.lines.size(), 6u);
}

TEST(AESUtils, RefusesEmptyTextsAndKeys) {
    std::string names;
    for (auto call : {+[] { AESUtils::Encode("", "key"); }, +[] { AESUtils::Decode("", "key"); }, +[] { AESUtils::Encode("text", ""); }, +[] { AESUtils::Decode("text", ""); }}) {
        try {
            call();
        } catch (const std::invalid_argument& error) { names += std::string(error.what()) + ' '; }
    }
    EXPECT_EQ(names, "plainText cipherText textKey textKey ");
}

} // namespace Korvastel::Security
