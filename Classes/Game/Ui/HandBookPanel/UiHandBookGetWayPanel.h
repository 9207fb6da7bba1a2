#pragma once

#include "Game/Data/DropStages.h"
#include "Game/Framework/UiTemplate.h"

class UiHandBookGetWayListItem;

/// What the ways to a hero's souls and to an item's pieces share. It shows the moment at which it was filled.
class UiHandBookGetWayPanel : public UiTemplate {
public:
    void onClickedBtn(int button); // 0 closes
    void saveRunningData() override { savedType = shownType; }
    void revertRunningData() override { showType(savedType); }

protected:
    struct Subject {
        std::string_view name;
        int star = 0;
        int wholes = 0; // that the player has
        int parts = 0; // souls or pieces
        int neededParts = 0;
        std::span<const DropPieceDuplicateInfo> stages;
        std::span<const int> stations;
    };

    void bindWays(std::string_view rareNoteName);
    void showType(int type);
    void showSubject(const Subject& subject);
    UiHandBookGetWayListItem* appendRow();

    engine::ListView* list = nullptr;
    int shownType = -1;

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtWholes = nullptr;
    engine::Text* txtParts = nullptr;
    engine::Node* rareNote = nullptr;
    int savedType = -1;
};
