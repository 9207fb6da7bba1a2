#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/CommonRecords.h"

class UiAwardItem;
struct PropMainConfig;

/// One of the things that a bag may hold, with its name.
class UiMagicAwardItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/propOperatePanel/magicAwardItem.csb";

    void onInit() override;
    virtual bool getEnableTouchClick() const { return enableTouchClick; }
    virtual void setEnableTouchClick(bool on) { enableTouchClick = on; }
    void setAward(int type, int id);
    void setNumber(int count);
    void clear();
    void setClickedEvent(std::function<void()> callback) { onClick = std::move(callback); }
    void setChosen(bool on);

private:
    UiAwardItem* award = nullptr;
    AwardTriple content {};
    engine::Text* txtName = nullptr;
    engine::Node* imgChosen = nullptr; // where the layout offers a choice
    std::function<void()> onClick;
    bool enableTouchClick = false;
};

using BagContentCells = std::array<UiMagicAwardItem*, 5>;

/// Opens random bags, or bags to choose from: how many, and for the latter which content.
class UiMagicItemSelectBagPanel : public UiTemplate {
public:
    enum Button { kConfirm, kClose };

    void setPropID(int uid);
    void refreshUi();
    void setSelected(int index);
    void tryIncreasePropUseCount() { moveCount(1); }
    void tryDecreasePropUseCount() { moveCount(-1); }
    void onClickedBtn(int which);

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;

    const PropMainConfig* findProp() const;
    void moveCount(int change);
    void onSliderValueChanged();
    void openBags();
    void onItemAward(const S2CCommonAwardResult& answer);

    BagContentCells cells {};
    UiStepper* useCount = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Node* txtRandomTitle = nullptr;
    engine::Node* txtSelectTitle = nullptr;

    int propUid = -1;
    int heldCount = 0;
    int choice = -1;
};

/// A light runs over what a random bag may hold, and stops on what the server has drawn.
class UiMagicItemRandomBagPanel : public UiTemplate {
public:
    enum Button { kTake, kClose };

    /// Right after the opening.
    void setProtocal(const S2CCommonAwardResult* answer);
    void refresh() override;
    void playRandomAnimation();
    void setSelected(int index);
    void onClickedBtn(int which);

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void onHide() override;
    void onClose() override { onHide(); }
    void runLottery(float seconds);

    BagContentCells cells {};
    engine::Widget* btnTake = nullptr;

    S2CCommonAwardResult record {};
    float lotteryTime = 0;
    int steps = 0;
    int litIndex = -1;
};
