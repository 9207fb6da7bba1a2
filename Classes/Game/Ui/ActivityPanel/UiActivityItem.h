#pragma once

#include "Game/Ui/Common/Cells/UiAwardItem.h"

#include <optional>

/// An award with its name, whose count may be held against what the player owns.
class UiActivityItem : public UiAwardItem {
public:
    static constexpr const char* kLayout = "ui/common/awardItemComponent.csb";

    void onInit() override;
    void setAward(int type, int id, int count, bool plainNumber);
    void clear();
    /// The same, and hidden for an award without a type.
    void showAward(const AwardTriple& award, bool plainNumber);

private:
    bool hasMoneyPicture(int kind) const override;
    /// Nothing for an award that shows no count.
    std::optional<int> countOwned(int type, int id) const;

    RichTextEx* txtAmount = nullptr;
    engine::Text* txtName = nullptr;
};
