#pragma once

#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"

struct GroupMemberMain;

/// A member of a convoy group: the round portrait with his strength and the share that he adds.
class UiConvoyGroupPlayerPortrait : public UiPlayerItemCircle {
public:
    static constexpr const char* kLayout = "ui/convoy/convoyGroupPlayerPortrait.csb";

    void onInit() override;
    void setFighting(int fighting);
    void setAddition(int percent);
    void setNoFightingBg();
    /// All but the marks.
    void showMember(const GroupMemberMain& member, const engine::Color& nameColor);

private:
    engine::Text* txtAddition = nullptr;
    engine::Node* imgAdditionBg = nullptr;
    engine::Node* imgFightingBg = nullptr;
    engine::BitmapText* fntFighting = nullptr;
};

using ConvoyPortraits = std::array<UiConvoyGroupPlayerPortrait*, 5>;
/// How a row of portraits points out the player himself.
enum class OwnMark { None, Icon, IconAndName };
/// The first place is the leader's; empty places hide.
void showConvoyMembers(const ConvoyPortraits& portraits, const GroupMemberMain* members, OwnMark ownMark);
