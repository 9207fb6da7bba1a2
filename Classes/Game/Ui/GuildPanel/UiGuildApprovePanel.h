/*
 * Splits the work on applications: a row sends the decision on its own player, while the panel
 * owns the list and reloads it after the answer. They share no pointer and meet only through the
 * guild processor.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiGuildApproveListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildApproveItem.csb";

    void onInit() override;
    void refreshUi(int index);

private:
    void decide(bool isApproved) const;

    engine::Text* txtName = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::BitmapText* fntFighting = nullptr;
    // -1 until refreshUi() finds an applicant; decide() does nothing before that.
    int applicantId = -1;
};

/// Who asks to join the guild, for its master and vice masters.
class UiGuildApprovePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onRecvApplyList();

    UiList<UiGuildApproveListItem>* rows = nullptr;
    engine::Text* txtMembers = nullptr;
    engine::Text* txtApplicants = nullptr;
};
