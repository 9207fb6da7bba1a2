#pragma once

#include "Game/Framework/UiComponent.h"

#include <span>

/// A prop that gives a resource: use one, use several, or buy one and use it.
class UiResourcePropListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/common/resourcePropListItem.csb";

    void onInit() override;
    /// The need is how much of the resource the player should have in the end.
    void setPropType(int prop, int resourceNeed);
    void doRefresh();

private:
    void useOne() const;
    void useSeveral() const;
    void buyAndUse() const;

    engine::ImageView* imgIcon = nullptr;
    engine::Text* txtTitle = nullptr;
    engine::Text* txtDesc = nullptr;
    engine::Text* txtHeld = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Widget* btnSingle = nullptr;
    engine::Widget* btnMulti = nullptr;
    engine::Widget* btnBuy = nullptr;
    float singleX = 0; // as the layout has it, beside the other button
    int propId = -1;
    int need = 0;
};

/// A new row for each prop.
void fillPropList(engine::ListView* list, std::span<const int> propIds, int need);
/// The rows that stand show these props, so that the list stays where it was scrolled to.
void reorderPropList(const engine::ListView* list, std::span<const int> propIds);
