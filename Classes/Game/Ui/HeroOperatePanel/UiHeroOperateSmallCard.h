#pragma once

#include "Game/Ui/Common/Cells/UiHeroCardFace.h"

/// The compact card: one of the player's heroes, a mercenary, or any hero type. Who can't be found leaves it as it was.
class UiHeroOperateSmallCard : public UiHeroCardFace {
public:
    static constexpr const char* kLayout = "ui/heroOperatePanel/heroOperateSmallCard.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    virtual int getMercenarykeyID() const { return mercenaryKey; }
    virtual void setMercenarykeyID(int key);
    void refresh();
    /// Hero id and mercenary key stay, so refresh() brings their hero back.
    void refreshByParam(int heroType, int fighting, int level, int grade, int tactic);
    void setHeroTypeParam(int heroType, int fighting, int level, int grade, int tactic)
    {
        refreshByParam(heroType, fighting, level, grade, tactic);
    }

    void showHeroName(bool shown);
    void showVip(bool shown);
    void playLvlupEffect() { playEffect("animation_hero_lvlup"); }
    void playadvanceEffect() { playEffect("animation_hero_advance"); }
    void playSoulEffect() { playEffect("animation_hero_hc"); }

private:
    void playEffect(const char* animation);

    engine::ImageView* imgVip = nullptr;
    engine::Node* imgTeam = nullptr;
    engine::Text* txtTeam = nullptr;
    UiBindComponent* effect = nullptr;
    int heroId = -1;
    int mercenaryKey = -1;
    int vipLevel = 0; // of the hero that is drawn
};
