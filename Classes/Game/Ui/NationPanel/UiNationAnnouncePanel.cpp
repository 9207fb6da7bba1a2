/*
 * Adapts the shared announcement panel to the nation: the inherited panel supplies the form, while
 * these overrides decide who may write and pass the text on as a nation request.
 */
#include "Game/Ui/NationPanel/UiNationAnnouncePanel.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationAnnouncePanel> kRegistration(kUiNationAnnouncePanel);

void UiNationAnnouncePanel::bindMembers()
{
    AnnouncePanel::bindMembers();
    allowWriting(nation::own().officialType >= 1);
}

void UiNationAnnouncePanel::explainCover() const { showMessageWarn(kLowPostText); }

bool UiNationAnnouncePanel::send(const std::string& text)
{
    nations().requestNationAnnounce(text.c_str());
    return true;
}
