#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"

/// A list entry for any award, with its name below. Heroes and items that the player already holds show themselves.
class UiAwardItemComponent : public UiComponent {
public:
    static UiAwardItemComponent* create() { return create("ui/common/awardItemComponent.csb"); }
    /// The award announcements have a layout of their own.
    static UiAwardItemComponent* create(const std::string& layout) { return make<UiAwardItemComponent>(layout); }

    void onInit() override;
    void setAwardItem(int type, int id, int count);
    /// `itemId` and `heroId` are those of the held ones, 0 or less for none.
    void setEquipItem(int itemId, int awardType, int itemType, int count);
    void setHeroItem(int heroId, int awardType, int heroType, int count);

private:
    void showOnly(const engine::Ref* cell);
    void showName(const std::string& name, int count);

    UiAwardItem* award = nullptr;
    UiGoodsItem* item = nullptr; // null where the layout has no place for it
    UiHeroRectangeItem* hero = nullptr; // likewise
    engine::Text* txtName = nullptr;
};
