/*
 * Declares the topic row and the panel that shows the handbook. The panel gives each row an id,
 * and reads it back from the row when that row is chosen.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiNationManualListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationManualItem.csb";

    void onInit() override;
    void refreshUi(int id);
    void setSelected(bool isSelected);
    int getManualId() const { return manualId; }

private:
    engine::Widget* button = nullptr;
    engine::Text* txtNormal = nullptr;
    engine::Text* txtSelected = nullptr;
    // Stays -1 until refreshUi is given an id found in the table; an unknown id leaves the old
    // value and names.
    int manualId = -1;
};

/// The nation's handbook: topics, and the texts and pictures of the chosen one.
class UiNationManualPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;

private:
    void refreshUi();
    void onSelectedItem(int index);

    engine::ListView* topics = nullptr;
    engine::ListView* content = nullptr;
};
