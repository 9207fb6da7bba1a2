/*
 * Asks for a group's new name, sends it to the server and closes when the kHeroGroupRenamed
 * message arrives. setGroupId() has to follow the binding, which resets the id to -1; until then
 * rename() answers with a warning and sends nothing.
 */
#include "Game/Ui/HeroDeployPanel/UiHeroGroupReNamePanel.h"

#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/HeroDeployPanel/HeroGroupEditComponent.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiHeroGroupReNamePanel> kRegistration(kUiHeroGroupReNamePanel);

static constexpr int kBadNameText = 138;
static constexpr int kLongestName = 4; // characters
// Four Asian characters count 4 * 2 = 8, so they reach both limits at once.
static constexpr int kWidestName = 8; // an Asian character counts 2

void UiHeroGroupReNamePanel::bindMembers()
{
    groupId = -1;
    bindClose();
    bindClick("btn_confirm", [this] { rename(); });
    bindEditBox(editName, "edit_name");
    editName->setMaxLength(kLongestName);
}

void UiHeroGroupReNamePanel::onShow() { observe(kHeroGroupRenamed, &UiHeroGroupReNamePanel::onRecvReNameResult); }

void UiHeroGroupReNamePanel::setGroupId(int id)
{
    if (!getRootNode())
        return;
    groupId = id;
    // Ids count from 1 here and saved groups from 0: id 16 shows the name of group 15.
    editName->setPlaceholder(savedGroupName(id - 1));
}

void UiHeroGroupReNamePanel::rename()
{
    const std::string name = editName->getString();
    if (groupId == -1 || !isNameAllowed(name, kWidestName))
        return showMessageWarn(kBadNameText);
    beginWait();
    heroBag().requestHeroGroupChangeName(groupId, name.c_str());
}
