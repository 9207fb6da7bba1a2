/*
 * Drives the download part of the login on its layout alone, without the panel around it. The
 * tests call the methods that report a download and post kVersionAccepted themselves, so no
 * download runs. What comes out is read in three places: the text of the layout, the native boxes
 * and the count of posted kResourcesReady messages.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/UiBinding.h"
#include "Game/Protocol/LoginRecords.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/OptionText.h"
#include "Game/Ui/LoginPanel/UiLoginUserResourceDownload.h"
#include "engine/device/MessageBox.h"
#include "engine/layout/LayoutFile.h"
#include "engine/widget/Controls.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

TEST(OptionText, TakesOnlyTheConversionsThatItKnows)
{
    // 1.25 is exact in binary, so "%.1f" meets a tie and rounds to the even digit: 1.2.
    EXPECT_EQ(fillOptionText("%d%%  (%.1f of %.2f MB)", { 50, 1.25f, 2.5f }), "50%  (1.2 of 2.50 MB)");
    EXPECT_EQ(fillOptionText("done", { 50 }), "done");
    // One conversion that isn't known, or one value too few as in "%d %d", gives the whole text
    // back unfilled.
    for (const char* wrong : { "%s", "%n", "%d %d", "%f", "%.999999f", "%", "%*d" })
        EXPECT_EQ(fillOptionText(wrong, { 50 }), wrong);
}

struct ResourceDownloadTest : UiTest {
    engine::RefPtr<engine::Node> layout = engine::loadLayout(UiLoginUserResourceDownload::kLayout);
    // Made from the layout, so it has to be declared after it: members are initialized in the
    // order of their declaration.
    engine::RefPtr<UiLoginUserResourceDownload> part
        = UiBindComponent::make<UiLoginUserResourceDownload>(layout, UiLoginUserResourceDownload::kLayout);
    std::vector<std::string> boxes;

    ResourceDownloadTest()
    {
        engine::setNativeBox([this](const std::string& text, const std::string&) { boxes.push_back(text); });
    }
    // The box function holds this fixture, so it must go before the fixture does.
    ~ResourceDownloadTest() override { engine::setNativeBox(nullptr); }
    std::string message() { return layout->find<engine::Text>("txt_msg")->getString(); }
};

TEST_F(ResourceDownloadTest, TellsHowFarItIs)
{
    constexpr float kMegabyte = 1024 * 1024;
    part->onProgress(50, kMegabyte, 2 * kMegabyte, 0, 0, 1);
    EXPECT_EQ(message(), "50%  (1.0 of 2.0 MB)");
    // A percentage and a size of -1 are shown as 0.
    part->onProgress(-1, -1, 2 * kMegabyte, 3, 20, 2);
    EXPECT_EQ(message(), "Part 3 of 20: 0%  (0.0 of 2.0 MB)");
    part->onProgress(80, 0, 0, 0, 0, 3);
    EXPECT_EQ(message(), "Unpacking: 80%");
    EXPECT_EQ(layout->find<engine::LoadingBar>("img_loading")->getPercent(), 80);
    part->onSuccess();
    // A second success must not post the message again, or the login would hear twice that it can
    // go on.
    part->onSuccess();
    EXPECT_EQ(posted(kResourcesReady), 1);
}

TEST_F(ResourceDownloadTest, ADownloadIsShownAgainWhenTheGatewayIsBack)
{
    part->onStartDownload();
    part->hide(); // with all of the login, while it connects
    MessageCenter::sharedMessageCenter()->postMessage(kVersionAccepted);
    EXPECT_TRUE(layout->isVisible());
}

TEST_F(ResourceDownloadTest, WithoutAServerForUpdatesTheLoginGoesOn)
{
    GameOptions::GetInst()->downloadResourceURL.clear();
    MessageCenter::sharedMessageCenter()->postMessage(kVersionAccepted);
    step(3);
    EXPECT_EQ(posted(kResourcesReady), 1);
}

TEST_F(ResourceDownloadTest, SaysWhatWentWrong)
{
    // This error changes only the text in the layout; the next one opens a box as well.
    part->onError(UpdateEngineDelegate::DOWNLOAD_ERROR);
    EXPECT_EQ(message(), "The update has failed");
    EXPECT_TRUE(boxes.empty()) << "the reason was told before";
    part->onError(UpdateEngineDelegate::NETWORK_ERROR);
    EXPECT_EQ(boxes, std::vector<std::string> { "The update server can't be reached (0). Please try again." });
}

} // namespace
