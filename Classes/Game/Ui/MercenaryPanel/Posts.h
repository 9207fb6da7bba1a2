#pragma once

#include "Game/Data/PropNumbers.h"
#include "Game/Framework/UiList.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/Message.h"
#include "Game/Ui/Common/Cells/HeroCellRow.h"

// What the screens of mercenaries and of support share.

inline constexpr Message<> kMercenaryPostsArrived { 579 }; // nobody posts it
inline constexpr Message<> kSupportHeroesChanged { 593 }; // nobody posts it

std::string borrowCountText(int count);
int supportTickets();
/// With this tip when the war rests.
bool requireWar(int textId);
/// A panel of posts leaves the nation's window below it in sight.
UiStyle postsStyle();

/// A panel around one grid of heroes, "list_heros".
template <class Row> class HeroGridPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void onHide() override
    {
        if (rows)
            rows->getListView()->stopAutoScroll();
    }

    UiList<Row>* rows = nullptr;
};

/// A post that a hero fills. Its timeline has a frame for each state.
template <class Cell> class PostCell : public ClickableHeroCell<Cell> {
protected:
    enum State { kPosted = 0, kEmpty = 5, kLocked = 10 };

    void bindPost()
    {
        const auto fill = [this] { static_cast<Cell*>(this)->handleHeroPostEvent(); };
        this->bindHero();
        this->bindChoice("bg", kNoSound);
        this->bindTouchArea(imgFree, "bg_1", fill, kClickSound);
        this->bindTouchArea("btn_add", fill, kClickSound);
        this->bind(imgTips, "img_slot_tips");
    }
    void showState(State state)
    {
        this->gotoFrameAndPause(state);
        imgFree->setVisible(state != kPosted);
        imgTips->setVisible(state == kEmpty);
    }

    engine::Node* imgTips = nullptr;

private:
    engine::Node* imgFree = nullptr;
};
