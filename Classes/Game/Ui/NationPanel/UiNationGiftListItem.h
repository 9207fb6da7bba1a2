#pragma once

#include "Game/Framework/UiComponent.h"

class UiAwardItem;
struct GuildGiftEntry;
struct GuildGiftTypeConfig;

/// One gift: who caused it, what it holds, and how long it still waits.
class UiNationGiftListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationGiftListItem.csb";
    enum State { kOpen, kExpired, kReceived };

    void onInit() override;
    /// Its place in the handler's list.
    void bindData(int index);
    void refreshUi();
    void setListItemState(int state);

private:
    const GuildGiftEntry* findGift() const;
    void showType(const GuildGiftTypeConfig& type, const GuildGiftEntry& gift);
    void showState();
    void explain() const;

    engine::Text* txtName = nullptr;
    engine::Text* txtUnit = nullptr;
    engine::Text* txtSender = nullptr;
    engine::Text* txtAward = nullptr;
    engine::Text* txtKeys = nullptr;
    engine::Text* txtTimeLeft = nullptr;
    engine::ImageView* imgIcon = nullptr;
    UiAwardItem* award = nullptr;
    engine::Color plainColor; // of the name
    int giftIndex = -1;
};
