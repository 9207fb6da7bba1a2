/*
 * Fills the loading screen between stages. Each time it is shown it restarts its animation,
 * silences the music and picks a random background, a random hero and a tip, while
 * updateProgress() moves the bar and its marker together. The tip depends on the stages that the
 * current LoadStage lies between. The pictures are taken out of the texture cache as soon as they
 * are on the screen.
 */
#include "Game/Ui/StageLoadingPanel/UiStageLoadingPanel.h"

#include "Game/Data/TextTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/LoadStage.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "engine/picture/Texture.h"

#include <cmath>

static const RegisterUi<UiStageLoadingPanel> kRegistration(kUiStageLoadingPanel);

static constexpr int kBackgrounds = 6;
// Each name is the end of a picture's file name, so an entry added here needs a picture to match.
static constexpr const char* kHeroes[] = { "Alden", "Sela", "Corin", "Mira", "Brannoc", "Ysolde", "Garrick", "Tamsin",
    "Harald", "Vesna", "Eirik", "Sunna", "Rory", "Lucan", "Marek" };
static constexpr float kMarkerOffset = 4;

UiStageLoadingPanel::UiStageLoadingPanel() = default;
UiStageLoadingPanel::~UiStageLoadingPanel() = default;

void UiStageLoadingPanel::loadUiTypeConfiguration() { stackUi = false; }

void UiStageLoadingPanel::bindMembers()
{
    bind(background, "img_bg");
    bind(hero, "img_hero");
    bind(txtTip, "txt_loading");
    bind(bar, "loading_progress");
    bar->setPercent(0);
    bindPart(marker, "stage_loading_effect", "ui/stageLoadingPanel/stageLoadingEffect.csb");
    marker->playUiAnimation("animation0", true);
}

void UiStageLoadingPanel::onShow()
{
    playUiAnimation("animation0", true);
    SoundManager::getInstance()->stopBGM();
    SoundManager::getInstance()->playBGM(-1, false); // else the same track would count as playing in the next stage
    refreshLoadingInfo();
}

void UiStageLoadingPanel::updateProgress(float percent)
{
    // Only the upper end is capped, so the marker cannot run past the bar.
    percent = std::min(percent, 100.0f);
    bar->setPercent(percent);
    const float width = std::trunc(bar->getContentSize().width);
    // The marker follows the bar's filled end: at 50 percent of a width of 600 it stands at 300 +
    // 4 = 304.
    marker->getBoundNode()->setPositionX(percent / 100 * width + kMarkerOffset);
}

/// A battle of the campaign has a tip of its own.
static int chooseTip(const LoadStage& stage)
{
    // Counts on the way into a battle as well as out of it.
    if (stage.getPrevStageId() == kBattleStage || stage.getNextStageId() == kBattleStage) {
        const auto* loading = findConfig<LoadingConfig>(campaign().currentStage, campaign().currentChapter);
        // Without a tip of its own the battle falls through to a random one.
        if (loading && loading->gameTipsId >= 1)
            return loading->gameTipsId;
    }
    return HelperUtils::Random(
        1, ConfigManager::sharedConfigManager()->getConfigSizeByGenre(GameTipsConfig::kGenre) - 1);
}

/// The picture goes with the screen: in the cache it would stay for the whole stage that follows.
static void showOnce(engine::ImageView* image, const std::string& file)
{
    // Loaded first, so that the image already holds the texture when the cache lets go of it.
    image->loadTexture(file);
    engine::textures::remove(file);
}

void UiStageLoadingPanel::refreshLoadingInfo()
{
    const auto* stage = dynamic_cast<LoadStage*>(GameManager::getInstance()->getCurrentStage());
    // The pictures and the tip stay as they are unless a loading stage is running.
    if (!stage)
        return;
    const std::string folder = "image/stageLoading/JZ_Loading_";
    showOnce(background, folder + std::to_string(HelperUtils::Random(1, kBackgrounds)) + ".png");
    // The draw starts at 1 and the array at 0, hence the 1 taken off; the background's numbers
    // start at 1 and need no such step.
    showOnce(hero, folder + kHeroes[HelperUtils::Random(1, std::ssize(kHeroes)) - 1] + ".png");
    const auto* tip = findConfig<GameTipsConfig>(chooseTip(*stage));
    // A tip that is not in the table clears the line.
    txtTip->setString(tip ? tip->desc + tip->ext : std::string());
}

int UiStageLoadingPanel::randomHeroType()
{
    // Listed one by one because the numbers have gaps, such as the missing 304, so a draw from a
    // range could give a type that is not listed.
    static constexpr int kHeroTypes[] = { 101, 102, 103, 104, 105, 106, 202, 203, 204, 205, 206, 207, 301, 302, 303,
        305, 306, 307, 308, 309, 310, 311, 401, 402, 403, 404, 405, 406, 501, 502, 503, 504, 505, 506, 601, 602, 603,
        604, 605, 606, 607, 701, 702, 801, 802, 803, 901, 902, 1001, 1002, 1003, 1004, 1005 };
    // The remainder keeps the index within the 53 entries: a draw of 55 gives index 2, which is
    // type 103.
    return kHeroTypes[std::rand() % std::ssize(kHeroTypes)];
}
