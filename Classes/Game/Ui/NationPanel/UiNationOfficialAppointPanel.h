/*
 * Declares the candidate row and the panel for appointing an official. A row owns the record of
 * its candidate, while the panel owns the filtered list, the post to fill and the id of the chosen
 * player.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/NationRecords.h"

struct S2CCommonResult;

class UiNationOfficialAppointListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/nation/nationOfficialAppointListItem.csb";

    void onInit() override;
    void setData(const PlayerOfficial& candidate);
    const PlayerOfficial& getData() const { return data; }
    void setSel(bool isChosen) { imgChosen->setVisible(isChosen); }

private:
    void choose() const;

    PlayerOfficial data {};
    engine::Node* imgChosen = nullptr;
};

/// The ruler chooses whom he gives a vacant post.
class UiNationOfficialAppointPanel : public UiTemplate {
public:
    /// Asks for the candidates.
    void setLordItem(const OfficialEntry& post);
    // Called by a tapped row, and does nothing while the panel has no root node.
    void onSelPlayerID(const PlayerOfficial& candidate);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;

private:
    void refreshContent();
    void appoint() const;
    void onAppointResult(const S2CCommonResult& result);
    void onRecievePlayers() { refreshContent(); }

    UiList<UiNationOfficialAppointListItem>* rows = nullptr;
    engine::Widget* btnAppoint = nullptr;
    std::vector<PlayerOfficial> candidates;
    int postId = 0;
    // 0 while nobody is chosen; appoint sends nothing until it is at least 1.
    int chosenId = 0;
};
