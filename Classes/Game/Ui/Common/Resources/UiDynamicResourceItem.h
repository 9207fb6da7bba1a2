#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/Common/Resources/DynamicResourceEntry.h"

/// "needed/held": one side is green or red, and while something lacks an add button leads to the props that give it.
class UiDynamicResourceItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/dynamicResourceItem.csb";
    static constexpr engine::Color RED { 229, 21, 21, 255 };
    static constexpr engine::Color GREEN { 42, 198, 74, 255 };
    static constexpr engine::Color DEFAULT { 181, 188, 207, 255 };
    static constexpr engine::Color GOLDEN { 216, 219, 111, 255 };

    void onInit() override;
    /// The three texts stand edge to edge from the left, and not around the slash.
    virtual bool getAlignLeft() const { return alignLeft; }
    virtual void setAlignLeft(bool on) { alignLeft = on; }
    virtual bool getDisableAddBtn() const { return disableAddBtn; }
    virtual void setDisableAddBtn(bool on) { disableAddBtn = on; }
    /// Font, colour and outline.
    void copyProperties(const engine::Text* model);

    /// A need against what the player holds; a negative one shows as dashes. `compareHave` colours the held side.
    void setEconomy(int type, int param, int need, bool compareHave);
    /// Any two numbers; red when the left is the larger.
    virtual void setValues(int left, int right, bool colorLeft);
    void refreshData();

    /// All that the host needs, for the tabs of the prop panel. Without a group the line offers its own resource.
    void addToDynamicResGroup(const DynamicResourceEntry& entry) { group.push_back(entry); }
    void attachDynamicResGroup(std::vector<DynamicResourceEntry> entries) { group = std::move(entries); }

    int getResType() const { return resType; }
    int getResParam() const { return resParam; }
    int getLeftValue() const { return leftValue; }
    int getRightValue() const { return rightValue; }

protected:
    engine::Text* txtLeft = nullptr;
    engine::Text* txtGap = nullptr;
    engine::Text* txtRight = nullptr;

private:
    void showValues(const std::string& leftText, int left, int right, bool colorLeft);
    void lineUpFromLeft();
    void openProps();

    engine::Widget* btnAdd = nullptr; // a layout may lack it
    bool colorsHave = false;
    int resType = 0;
    int resParam = -1;
    int leftValue = 0;
    int rightValue = 0;
    std::vector<DynamicResourceEntry> group;
    bool alignLeft = false;
    bool disableAddBtn = false;
};
