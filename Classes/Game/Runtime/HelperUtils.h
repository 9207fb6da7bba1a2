#pragma once

#include "engine/Forward.h"

#include <functional>
#include <string>
#include <vector>

struct HeroEntry;

/// What nearly every screen asks for: texts by id, numbers as texts, checks of what a player typed.
/// A text id counts the plain texts, a format id the printf-style ones.
class HelperUtils {
public:
    // Texts. A missing row gives an empty text.
    static std::string getStringFromConfigById(int id);
    static std::string getStringFormatById(int id);
    /// At most 1,023 bytes.
    static std::string createFormatString(int id, ...);
    static std::string getConvoyMessageContent(const char* message);
    static std::string daysEplased(int now, int then, bool withPrefix);

    // Numbers. `type`: 1 with a plus, 2 with a minus, else plain.
    static std::string strFromInt(int value, int type);
    static std::string strFromIntAdd(int value);
    static std::string strFromChar(const char* text);
    static std::string strFromFloat(float value, int type);
    static std::string strPercentFromInt(int value, int type);
    static std::string strPercentFromFloat(float value, int type);
    static std::string formatNumString(int value);
    static std::string getKStrValue(int value, bool withDecimal, bool upperCase);

    // Lists in the cells of tables.
    static int utils_splitString(
        const std::string& source, const std::string& delimiters, std::vector<std::string>& out);
    static void arrFromString(const char* text, int* values, int count);

    static int Random(int min, int max);

    /// Calls back once, unless the node goes before. A tag of 1 and more is the waiting action's.
    static void performFuntionDelay(engine::Node* node, std::function<void()> callback, float seconds, int tag);

    // Small settings, one value per player on this device
    static int getDefualtDataByPlayer(const char* name, int fallback);
    static void setDefualtDataByPlayer(const char* name, int value);

    // The application
    static std::string getGameVersion();
    static int getVersionCode();
    static std::string getOaidCode();
    /// The check value that account requests carry, from the gateway's link number. The gateway computes the same.
    static long cal_crc(long value);

    // Fighting power: the attributes of one hero, and of a team with the relations of its heroes
    static int calulateHeroTotalFighting(const HeroEntry* hero);
    static int calulateHeroDeployFighting(std::vector<int> heroIds);
};
