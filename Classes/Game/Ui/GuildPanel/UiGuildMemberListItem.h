#pragma once

#include "Game/Framework/UiComponent.h"

struct MemberEntry;

/// A member of the guild handler's one list, as anybody may see him.
class UiGuildOtherMenberListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildOtherMenberListItem.csb";

    void onInit() override;
    void refresh();

protected:
    virtual void showMember(const MemberEntry& member);

private:
    engine::Text* txtName = nullptr;
    engine::Text* txtPeerage = nullptr;
    engine::Text* txtLevel = nullptr;
    engine::Text* txtStrength = nullptr;
    engine::Text* txtOfficial = nullptr;
    engine::Text* txtPost = nullptr;
    engine::Text* txtLastLogin = nullptr;
    engine::Node* onlineMark = nullptr;
    engine::Node* portraitFrame = nullptr;
    engine::ImageView* imgHead = nullptr;
};

/// A member of the player's own guild, with the button for what the player may do to him.
class UiGuildMemberListItem : public UiGuildOtherMenberListItem {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildMemberListItem.csb";

    void onInit() override;

private:
    void showMember(const MemberEntry& member) override;
    void openOperations();

    engine::Widget* btnManage = nullptr;
    engine::BitmapText* fntVip = nullptr;
};

/// Who is online first, then by post and rank. Returns how many there are.
int sortGuildMembers();
