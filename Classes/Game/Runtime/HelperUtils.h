#pragma once

#include "engine/Forward.h"

#include "engine/base/Types.h"

#include <functional>
#include <string>
#include <vector>

struct HeroEntry;

class AnimationNode;
class RichTextEx;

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

    static int Random(int min, int max); // both included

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
