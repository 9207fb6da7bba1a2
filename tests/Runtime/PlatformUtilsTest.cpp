/*
 * Checks what the platform calls return when there is no shell to answer them, and the layout of
 * the receipt record.
 */
#include "Game/Runtime/PlatformUtils.h"
#include "tests/support/GameTest.h"

#include <cstring>

namespace {

using PlatformUtilsTest = GameTest;

TEST_F(PlatformUtilsTest, WithoutAShellEveryCallHasItsDefault)
{
    EXPECT_EQ(PlatformUtils::getVersionCode(), 0);
    EXPECT_EQ(PlatformUtils::getOaidCode(), "");
    EXPECT_TRUE(PlatformUtils::showQQGropDialog("1", "key"));
    // Characters count, not bytes: 3 + 3 + 1 bytes of UTF-8 give 3.
    EXPECT_EQ(PlatformUtils::numWordsByUTF8FromASCii("山水a"), 3);
}

TEST_F(PlatformUtilsTest, AReceiptFillsItsFieldAndNoMore)
{
    PlatformUtils::sendThirdPartySdkReceiptData(0x0102030405060708, 2, 3, std::string(600, 'r'));
    ASSERT_EQ(sentCount(198), 1);
    const std::string& record = allSent().back();
    // 12 bytes, the 64-bit value and 512 bytes of text; the other 88 characters are cut off.
    ASSERT_EQ(record.size(), 532u);
    int64_t first = 0;
    std::memcpy(&first, record.data() + 12, sizeof(first));
    EXPECT_EQ(first, 0x0102030405060708);
    EXPECT_EQ(record.substr(20), std::string(512, 'r'));
}

} // namespace
