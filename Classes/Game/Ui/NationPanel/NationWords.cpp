/*
 * Holds small helpers that several nation screens share: names and titles with a fallback text,
 * elapsed time, the sending of a strategy, and the placing and pressing of widgets. They look
 * things up at each call and store nothing of their own.
 */
#include "Game/Ui/NationPanel/NationWords.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Ui/NationPanel/NationRules.h"

// The camp is the index, from 0 to 10. Places 0 and 10 repeat their neighbours' pictures, and the
// order must match the camp numbers.
static constexpr const char* kCountryPictures[] = { "nation/Nation_Country_Qi.png", "nation/Nation_Country_Qi.png",
    "nation/Nation_Country_Chu.png", "nation/Nation_Country_Qin.png", "nation/Nation_Country_Yan.png",
    "nation/Nation_Country_Zhao.png", "nation/Nation_Country_Wei.png", "nation/Nation_Country_Han.png",
    "nation/Nation_Country_Yue.png", "nation/Nation_Country_Zhou.png", "nation/Nation_Country_Zhou.png" };
// constinit has the table ready before dynamic initialisation starts, so static objects elsewhere
// can read it.
constinit const PictureTable g_CountryCampFlagNames = kCountryPictures;

namespace nation {

std::string rulerName(int camp)
{
    const OfficialEntry* throne = findThrone(camp);
    return throne && throne->playerId > 0 ? std::string(engine::fieldText(throne->playerName)) : gameText(kNobodyText);
}

std::string ownPostTitle(const std::string& withoutPost)
{
    // The config row decides whether the player has a post at all; without one the caller's text
    // is returned as it is.
    return findConfig<OfficialTypeConfig>(own().officialType)
        ? nations().getOfficialName(own().officialType, own().officialCityId)
        : withoutPost;
}

int secondsSince(int serverTime)
{
    // Subtracted in 64 bits and then clamped to int. A time ahead of the server's clock gives a
    // negative number.
    return static_cast<int>(std::clamp<int64_t>(int64_t { serverNow() } - serverTime, INT32_MIN, INT32_MAX));
}

void publishStrategy(int slot, int strategyType, int cityId)
{
    static constexpr int kHorn = 1147;
    guild().requestStrategyPublish(slot, strategyType, cityId);
    beginWait();
    playSound(kHorn);
}

void placeAfter(engine::Node* label, const engine::Node* before, float gap)
{
    label->setPositionX(before->getPositionX() + before->getContentSize().width + gap);
}

void shrinkWhilePressed(engine::Widget* area, engine::Node* shrinking, float scale)
{
    area->setTouchCallback([shrinking, scale](engine::Widget*, engine::TouchPhase phase) {
        // Moves are ignored, so the node stays small while the finger slides; the other phases
        // after the start restore scale 1. The callback holds a bare pointer, so the node must
        // live as long as the area can be touched.
        if (phase != engine::TouchPhase::Moved)
            shrinking->setScale(phase == engine::TouchPhase::Began ? scale : 1);
    });
    area->setSwallowTouches(false);
}

} // namespace nation
