/*
 * Draws a convoy member on a round portrait, and fills a whole row of five. showMember() writes
 * all that comes from the record, while showConvoyMembers() hides the empty places and adds the
 * marks for the leader and the player himself.
 */
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerPortrait.h"

#include "Game/Ui/ConvoyPanel/ConvoyWords.h"

static constexpr float kFightingScale = 0.3f, kBareFightingScale = 0.38f;

void UiConvoyGroupPlayerPortrait::onInit()
{
    UiPlayerItemCircle::onInit();
    setLevel(-1);
    bind(txtAddition, "txt_player_fighting_addition");
    bind(imgAdditionBg, "img_bg_player_fighting_addition");
    bind(imgFightingBg, "img_bg_fighting");
    bind(fntFighting, "fnt_fighting");
}

void UiConvoyGroupPlayerPortrait::setFighting(int fighting)
{
    setText(fntFighting, fighting);
    imgFightingBg->setVisible(fighting > 0);
    // Undoes the larger scale of setNoFightingBg(), so a caller who wants the bare number must
    // call that after showMember(), not before.
    fntFighting->setScale(kFightingScale);
}

void UiConvoyGroupPlayerPortrait::setAddition(int percent)
{
    imgAdditionBg->setVisible(percent > 0);
    if (percent > 0)
        setText(txtAddition, formatted("%d%%", percent));
}

void UiConvoyGroupPlayerPortrait::setNoFightingBg()
{
    imgFightingBg->setVisible(false);
    fntFighting->setScale(kBareFightingScale);
}

void UiConvoyGroupPlayerPortrait::showMember(const GroupMemberMain& member, const engine::Color& nameColor)
{
    setName(engine::fieldText(member.name), nameColor);
    setPortrait(member.portrait);
    setPeerage(member.peerage);
    setFighting(member.fighting);
    setAddition(member.addition);
}

void showConvoyMembers(const ConvoyPortraits& portraits, const GroupMemberMain* members, OwnMark ownMark)
{
    for (size_t place = 0; place < portraits.size(); ++place) {
        // The pointer carries no length: the caller must supply a record for each of the five
        // portraits, empty places included.
        const GroupMemberMain& member = members[place];
        UiConvoyGroupPlayerPortrait* portrait = portraits[place];
        portrait->setVisible(member.playerId > 0);
        if (member.playerId < 1)
            continue;
        // With Icon the player gets the mark but keeps the name colour of the others; only
        // IconAndName changes both.
        const OwnMark mark = war::isPlayer(member.playerId) ? ownMark : OwnMark::None;
        portrait->showMember(member, mark == OwnMark::IconAndName ? kOwnNameColor : kOtherNameColor);
        portrait->showSelfIcon(mark != OwnMark::None);
        portrait->showLeaderIcon(place == 0);
    }
}
