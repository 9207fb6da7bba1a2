#pragma once

#include "Game/Framework/UiBindComponent.h"

struct OfficialEntry;

/// One seat of the officials' panel, whose camp it shows: the post and who holds it. A tap acts on the post.
class UiNationOfficialPlayerItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationOfficialPlayerItem.csb";
    enum Kind { kCentralSeat = 0, kCitySeat = 1 };

    void onInit() override;
    /// Draws the post; for a city's seat its holder too.
    void initItemIndex(int seatKind, int seatIndex, int seatCityId);
    /// Draws the holder.
    void updateItemIndex(int seatIndex);
    void clear() { index = -1; }
    void onClickCentralOfficial() const;
    void onClickCityOfficial() const;

private:
    const OfficialEntry* findPost() const;
    void showHolder(const OfficialEntry& post);
    void showAgainstOwn(engine::Text* label, int holders, int own, int percentValue, bool isRival) const;

    engine::Text* txtName = nullptr;
    engine::Text* txtFighting = nullptr;
    engine::Text* txtExploit = nullptr;
    engine::BitmapText* fntTitle = nullptr;
    engine::BitmapText* fntPeerage = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::ImageView* imgPost = nullptr;
    engine::Node* imgOwn = nullptr;
    engine::Node* imgNormal = nullptr;
    engine::Node* imgKing = nullptr;
    engine::Color plainColor;
    int kind = kCentralSeat;
    int index = -1; // within its group, from 0
    int cityId = 0;
    int postId = 0; // 0 while the server has told of none
};
