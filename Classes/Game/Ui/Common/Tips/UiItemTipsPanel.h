#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"

class RichTextEx;

/// Explains an item, a currency, a resource or a prop. The next touch closes it.
class UiItemTipsPanel : public UiTemplate {
public:
    /// What the tables know of it; items and boxes get their texts from the one who asks.
    void setAward(int type, int id, int count);
    void setTitle(const std::string& text);
    void setDesc(const std::string& text);
    void setGetway(const std::string& text); // where it comes from
    void setProperty(int line, int kind, int value);
    void setExtAward(int kind, int id);
    void setMaskType(int heroType, int maskId);
    void updateTypeInfo();
    void setTipsPosition(const engine::Node* touched);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onClose() override { award = nullptr; }

private:
    bool isEquipment() const { return type == kAwardItem || type == kAwardPiece; }
    void showMaster(int itemType);
    void growBox(float height);

    struct Property {
        engine::Text* name;
        engine::Text* value;
    };
    engine::Text* txtTitle = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtGetway = nullptr; // its heading
    engine::Text* txtGetwayValue = nullptr;
    engine::Text* txtType = nullptr;
    Property properties[3] = {};
    RichTextEx* txtMaster = nullptr;
    engine::ImageView* imgBox = nullptr;
    engine::ImageView* imgIcon = nullptr;
    UiAwardItem* award = nullptr;
    int type = 0; // of the award
    int id = 0;
};
