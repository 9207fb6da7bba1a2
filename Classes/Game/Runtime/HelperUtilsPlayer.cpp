#include "Game/Runtime/HelperUtils.h"

#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/PlatformUtils.h"
#include "engine/store/Settings.h"

static std::string keyOfPlayer(const char* name)
{
    return std::to_string(PlayerProcessor::sharedPlayerProcessor()->role.playerId) + ":" + name;
}

int HelperUtils::getDefualtDataByPlayer(const char* name, int fallback)
{
    return engine::settings::getInt(keyOfPlayer(name), fallback);
}

void HelperUtils::setDefualtDataByPlayer(const char* name, int value)
{
    engine::settings::setInt(keyOfPlayer(name), value);
    engine::settings::flush();
}

std::string HelperUtils::getGameVersion()
{
    return "V" + PlatformUtils::getVersionName() + "." + engine::settings::getText("localVersion", "0");
}

int HelperUtils::getVersionCode() { return PlatformUtils::getVersionCode(); }

std::string HelperUtils::getOaidCode() { return PlatformUtils::getOaidCode(); }

long HelperUtils::cal_crc(long value)
{
    static constexpr uint32_t kFeedback = 0x1021, kStart = 0xffff; // the gateway has the same
    uint32_t check = kStart;
    for (const char digit : std::to_string(value))
        for (int mask = 128; mask > 0; mask /= 2) {
            const bool isHigh = check & 0x8000;
            check <<= 1;
            if (isHigh)
                check ^= kFeedback;
            if (static_cast<unsigned char>(digit) >= mask) // not a test of the mask's bit: the gateway does the same
                check ^= kFeedback;
        }
    return static_cast<int32_t>(check);
}

int HelperUtils::calulateHeroTotalFighting(const HeroEntry* hero)
{
    uint32_t total = 0;
    for (const HeroAttributes& part : { hero->base, hero->items, hero->fortune, hero->visitors })
        total
            += static_cast<uint32_t>(part.force) + static_cast<uint32_t>(part.ruse) + static_cast<uint32_t>(part.lead);
    return static_cast<int>(total);
}

int HelperUtils::calulateHeroDeployFighting(std::vector<int> heroIds)
{
    int total = 0;
    for (const int heroId : heroIds)
        if (const HeroEntry* hero = HeroProcessor::sharedHeroProcessor()->getHeroEntryById(heroId))
            total += calulateHeroTotalFighting(hero);
    return total;
}
