#include "framework/core/text/email_utils.h"
#include <gtest/gtest.h>

namespace Korvastel::Extended::Email {

TEST(EmailUtils, MakesLinks) {
    EXPECT_EQ(EmailUtils::FormatEmailUrl("help@example.com", EmailUtils::EscapeUrl("Question from: {0} + Ян & co?")),
              "mailto:help@example.com?subject=Question%20from%3A%20%7B0%7D%20%2B%20%D0%AF%D0%BD%20%26%20co%3F");
    EXPECT_EQ(EmailUtils::FormatEmailUrl("a@b.c", "s", "t"), "mailto:a@b.c?subject=s&body=t");
}

} // namespace Korvastel::Extended::Email
