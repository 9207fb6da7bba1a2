#pragma once

#include "Game/Runtime/GameText.h"
#include "engine/Forward.h"
#include "engine/base/Types.h"

#include <functional>
#include <string>
#include <vector>

class AnimationNode;
class RichTextEx;
struct AwardExtEntry;
struct ConvoyInfo;
struct ConvoyRobDto;
struct HeroConfig;
struct HeroEntry;
struct MoneyConfig;

/// A convoy in the chat: whose it is, which one, and the name that the sender gave.
struct ConvoyMessage {
    int playerId = 0;
    int convoyId = 0;
    std::string name;
};

/// What nearly every screen asks for: texts by id, numbers as texts, checks of what a player typed.
/// A text id counts the plain texts, a format id the printf-style ones.
class HelperUtils {
public:
    // Texts; GameText.h has the same in short words.
    static std::string getStringFromConfigById(int id) { return gameText(id); }
    static std::string getStringFormatById(int id) { return gameFormat(id); }
    template <class... Values> static std::string createFormatString(int id, const Values&... values)
    {
        return formatText(id, values...);
    }
    /// What a convoy message of the chat says; what cannot be read stays 0 or empty.
    static ConvoyMessage readConvoyMessage(const char* message);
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

    // What a player typed. Null is never valid.
    static bool isAccountValid(const char* text);
    static bool isPlayerIdValid(const char* text);
    static bool isValidPhoneNumber(const std::string& text);
    static bool IsValidCardID(const char* text);
    static bool isTextInCJK(const std::string& text); // nothing but Asian characters, ASCII letters and digits
    /// True when the text is LONGER than the limit. An Asian character counts 2, any other 1.
    static bool isTextInlimit(const std::string& text, int limit);
    static bool isHaveEmojFace(const std::string& text);

    // Currencies and resources, by type and kind
    static const MoneyConfig* getMoneyConfigByEconomyType(int type, int kind);
    static std::string getEconomyTypeName(int type, int kind);
    static std::string getEconomyTypeBriefIconName(int type, int kind);
    /// Sizes: 0 small, 1 middle, 2 big. The image keeps its picture when there is none.
    static void setImageIconByRes(int type, int kind, engine::ImageView* image, int size);
    /// Whether the player has as much; if not, and `warn` is set, a tip says what is missing.
    static bool checkPlayerRes(int type, int kind, int need, bool warn);
    /// Adds the count of an equal award; false when they differ.
    static bool mergeReward(AwardExtEntry& into, const AwardExtEntry& other);
    static std::string getNationDevelopImgName(int value);

    // Files of a picture's base name
    static std::string getCircleHead(const std::string& name);
    static std::string getRectHead(const std::string& name);
    static std::string getRectPortrait(const std::string& name);
    static std::string getStoryPortrait(const std::string& name);
    static std::string getDragonbonesSkel(const std::string& name);
    static std::string getDragonbonesAtalas(const std::string& name);
    static std::string getHeroName(const std::string& name);
    static std::string getRectItemIcon(const std::string& name);
    static std::string getPNGResName(const std::string& name);

    // Player portraits, by their row
    static std::string getPlayerPortraitF(int id);
    static std::string getPlayerPortraitY(int id);
    static std::string getPlayerPortraitH(int id);
    static std::string getPlayerPortraitR(int id);

    static int Random(int min, int max); // both included

    // Small settings, one value per player on this device
    static int getDefualtDataByPlayer(const char* name, int fallback);
    static void setDefualtDataByPlayer(const char* name, int value);

    // The application
    static std::string getGameVersion();
    static int getVersionCode();
    static std::string getOaidCode();
    static void reportCustomErrorToBugly(const std::string& title, const std::string& message);
    static void crashBugly(); // for trying the crash reports out
    /// The check value that account requests carry, from the gateway's link number. The gateway computes the same.
    static long cal_crc(long value);

    // One file to or from an FTP server; returns when it is there or has failed.
    static bool sendFileToFtp(const std::string& localPath, const std::string& url);
    static bool downLoadFileFromFtp(const std::string& localPath, const std::string& url);

    // Heroes
    static void calcRankByGrade(int grade, int& rank, int& index); // both from 0
    static int getHeroSkillMorale(int heroType, int level);
    static bool isPassiveSkillWaken(const HeroConfig* hero);
    /// The level's progress in percent before and after a gain of experience. Unknown heroes change nothing.
    static void calculateHeroLevelUpPercent(int heroId, int gainedExp, float& before, float& after, int& levelsGained);
    /// Whether the player has every hero that the tag names.
    static bool isHeroTagActivied(int tagId);
    static int limitHeroCountryBlood(float value);
    /// Fighting power: the attributes of one hero, and of a team with the relations of its heroes.
    static int calulateHeroTotalFighting(const HeroEntry* hero);
    static int calulateHeroDeployFighting(std::vector<int> heroIds);
    static int calculateConvoyFighting(const ConvoyInfo& info);
    static int calculateConvoyFighting(const ConvoyRobDto& robber);
    /// Whom a hero fights better with, one relation a line.
    static std::string getRelationString(int heroType);
    /// One label for each relation; returns how many labels are filled, and hides the others.
    static int setRelationString(int heroType, RichTextEx** labels, int count);

    // What VIPs exchange their props for
    static int calculateConsumeVipChangeProp(int genre, int vip1, int vip2);
    /// Fills `out`, which has room for every row, and returns how many fit.
    static int calculateReturnVipChangeProp(int genre, int minVip1, int maxVip2, int* out);
    static int getVipChangePropWeight(int genre, int a, int b);

    // The world, and the panels by the names that guides and scripts use
    static std::vector<int> getBelongCitys(int belongId);
    static int convertResPointToCityId(int pointId); // -1 for an unknown point
    static int getUiKindByString(const std::string& name); // -1 for an unknown name
    static std::string getUiNameByKind(int kind);
    static bool isInGameStage(); // in the home city, on the map or in a battle

    // Work on screen: what runs on a node ends with it.
    static void performFuntionDelay(engine::Node* node, std::function<void()> callback, float delay, int tag = -1);
    static void removeListItemWithAniamtion(engine::Node* node, std::function<void()> callback, float speed = 1);
    static void removeListItemWithAniamtion(
        engine::ListView* list, int index, std::function<void()> callback, float speed = 1);
    static engine::ListView* findListViewInParents(engine::Node* node);
    static void playListEnterAnimation(engine::ListView* list, float duration, float interval);
    static engine::Vec2 getListViewPositionToTop(engine::ListView* list);
    static void enableListViewScrollBar(engine::ScrollView* view);
    static void layoutListviewItem(engine::ListView* list, engine::Node* item, int count);
    static void shakeNode(engine::Node* node, engine::Vec2 origin, float amplitude);
    static void rotateNode(engine::Node* node, engine::Vec2 from, engine::Vec2 to);
    static engine::Rect getNodeWorldRect(engine::Node* node);
    static void doTalkAction(engine::Text* label, const std::string& content, const std::string& prefix);
    static void doRichTalkAction(RichTextEx* rich, const std::string& content);
    static void doLoadingBarAction(engine::LoadingBar* bar, float target, float duration);
    /// 1 = to the right, -1 = to the left.
    static void bindSlideGesture(engine::Widget* widget, std::function<void(int direction)> callback);
    static engine::EditBox* replaceTextFieldWithEditBox(engine::TextField* field);
    static void setTabProperty(engine::Button* tab, bool selected);
    static void tryAdaptUiBg(engine::Node* root);
    static void tryAdaptIPhoneX(engine::Node* root);
    static float getIPhoneXNotchWidth() { return 60; }
    static float getIPhoneXSafeAreaWidth() { return 1504; }
    static float getIPhoneXSafeAreaHeight() { return 750; }
    static float getIPhoneXImageTitleShiftX() { return 50; }
    static float getIPhoneXCloseBtnShiftX() { return -80; }
    static bool isIPhoneXAdapter() { return false; }

    // Animations of layouts and effects.
    static AnimationNode* getAnimObject(int templateId);
    static AnimationNode* playEffect(int templateId, bool loop, float speed);
    static void gotoEndOfAnimation(engine::Timeline* timeline, const std::string& name);
    static float getTimelineAnimationDuration(const std::string& name, engine::Timeline* timeline); // seconds
    static void playTimelineAnimationWithFrameEvent(
        const std::string& name, engine::Timeline* timeline, std::function<void(const std::string& event)> callback);

    // How a subtree is drawn.
    static void setSpriteGray(engine::Node* node, bool gray);
    static void setSpriteBlur(engine::Node* node, bool blur);
    static void setSpriteOutline(engine::Node* node, engine::Color color, float width);
    static void setAdditive(engine::Node* node, bool additive);
    static void setAliasTexParameters(engine::Node* node);
    /// Shows `content` only where `stencil` is. The caller adds the answer where the content was.
    static engine::ClippingNode* createStencilMask(
        engine::Node* content, engine::Node* stencil, bool inverted, float alphaThreshold);
    static void playBlurFadeOut();
    static void playBlurFadeIn();
};

/// An amount in thousands or millions, where it is that large.
inline std::string shortNumber(int value) { return HelperUtils::getKStrValue(value, true, true); }
