/*
 * Holds the roster cell and the pool that lends such cells out. A cell comes from fetchHeroItem
 * cleared, then gets its hero and, if wanted, the score lines, and goes back through
 * giveBackHeroItem. Both type and id are -1 while it is empty.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Cells/RowPool.h"

class UiHeroRectangeItem;

/// A hero of the follower roster, drawn as one picture: that list has all its cells at once.
class UiFollowerHeroItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/followerPanel/followerHeroItem.csb";

    void onInit() override;
    virtual int getHeroType() const { return heroType; }
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id);
    void setHeroWithParams(int type, int level, int grade, int focus);
    void setExtraInfo(int score, int bonus);
    void setGray(bool gray);
    void clear();
    // clear() leaves the grey on, so it has to be lifted here.
    void onGivenBack() { setGray(false); }

private:
    void refresh();
    void buildCache();
    void onClicked() const;

    engine::Node* visual = nullptr;
    UiHeroRectangeItem* portrait = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtScore = nullptr;
    engine::Text* txtBonus = nullptr;
    std::array<engine::Node*, 2> titles {}; // of score and bonus
    // Null until the first buildCache, which is why refresh checks it.
    engine::RenderTexture* snapshot = nullptr; // lies in the cell
    // Comes from setHeroWithParams; setHeroID leaves it as it is.
    int heroType = -1;
    int heroId = -1;
};

class FollowerHeroItemCache : public RowPool<FollowerHeroItemCache, UiFollowerHeroItem, 10> {
public:
    UiFollowerHeroItem* fetchHeroItem()
    {
        UiFollowerHeroItem* cell = fetchItem();
        cell->clear();
        return cell;
    }
    void giveBackHeroItem(UiFollowerHeroItem* cell) { giveBackItem(cell); }
};
