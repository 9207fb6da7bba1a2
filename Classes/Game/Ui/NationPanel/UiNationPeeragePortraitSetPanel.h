/*
 * Declares a panel that lists portraits in rows of cells, previews one in a large picture and
 * confirms the choice. Cells are filled by their index, while selection, scrolling and preview
 * take a portrait id, so the two must not be mixed.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

class UiNationPeeragePortraitSetListItem;
class UiNationPeeragePortraitSetSingleItem;
struct S2CCommonResult;

/// The player chooses among the portraits that his rank has unlocked, and pays for the change.
class UiNationPeeragePortraitSetPanel : public UiTemplate {
public:
    enum Button { kClose, kConfirm };
    void onClickedBtn(int button);
    void onPortraitTypeSelectd(int portraitId);
    void refreshPortraits();
    /// Only the large picture.
    void refreshUi(int portraitId);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;
    void onShow() override;

private:
    void fillCell(UiNationPeeragePortraitSetSingleItem* cell, int index);
    void scrollToPortrait(int portraitId);
    void askToChange() const;
    void onRecvPortraitChangeResult(const S2CCommonResult* answer);

    UiList<UiNationPeeragePortraitSetListItem>* rows = nullptr;
    engine::Button* btnConfirm = nullptr;
    engine::ImageView* imgPreview = nullptr;
    std::vector<int> portraitIds;
    // Holds a portrait id, not an index; it starts at -1, before a portrait is chosen.
    int selectedId = -1;
};
