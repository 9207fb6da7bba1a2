#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiResourceItem;

/// The strip of up to five counters in a panel's title bar. Slot 0 is the rightmost.
class UiResourceItemNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/common/ResourceItemNode.csb";

    UiResourceItemNode();
    ~UiResourceItemNode() override;
    void onInit() override;
    void onShow() override;
    void onHide() override;

    /// Only another resource than the slot's present one changes anything. Type 0 leaves the counter as it is.
    void setResType(int slot, int type, int param, bool showAdd);
    UiResourceItem* getItem(int slot) const { return slot >= 0 && slot < kSlots ? items[slot] : nullptr; }

private:
    static constexpr int kSlots = 5;
    struct Resource {
        int type = 0; // none
        int param = -1;
        friend bool operator==(Resource, Resource) = default;
    };

    std::array<UiResourceItem*, kSlots> items {};
    std::array<Resource, kSlots> resources;
};
