/*
 * Lets a player who holds the rename prop ask for a new name. The panel shows how many props he
 * has, checks his entry and sends the request; it then stays open under a wait until the rename
 * message arrives and closes it.
 */
#include "Game/Data/PropNumbers.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/MainPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static constexpr const char* kSheet = "ui/loginAccount/loginAccount.plist";
static constexpr int kNoPropText = 1372;
static constexpr int kLongestName = 5; // characters
// Both limits hold together: five Asian characters measure 10, while a name of narrower ones is
// stopped by its length first.
static constexpr int kWidestName = 10; // an Asian character counts 2

static int countRenameProps() { return propBag().getItemCount(kNameLetter); }

/// The player takes another name, for a prop.
class UiPlayerRenamePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override
    {
        setStyle({ .background = kBgDim, .open = kOpenPop, .close = kCloseAtOnce, .hideWhenCovered = false });
    }
    void onLoadExternRes() override { ResourceManager::getInstance()->loadImage(kSheet, true); }
    // The sheet and the flag must match those of the load above, so that the unload undoes that
    // same load.
    void onUnLoadExternRes() override { ResourceManager::getInstance()->unLoadImage(kSheet, true); }
    void bindMembers() override
    {
        bind(txtPropCount, "txt_prop_count");
        bindEditBox(name, "editor_name");
        name->setMaxLength(kLongestName);
        bindClick("btn_close", [] { popPanel(); });
        bindClick("btn_rename", [this] { onClickRename(); });
    }
    void onShow() override { observe(kPlayerRenamed, &UiPlayerRenamePanel::onRenamed); }
    void refresh() override
    {
        const int count = countRenameProps();
        setText(txtPropCount, count);
        txtPropCount->setTextColor(count >= 1 ? kPaleBlue : kSoftRed);
    }

private:
    void onRenamed() { closeWithAniamtionIfPosssible(); }
    void onClickRename()
    {
        // The prop is checked first, so without one the player is told so even if the field is
        // empty.
        if (countRenameProps() <= 0)
            return showMessageWarn(kNoPropText);
        const std::string& typed = name->getString();
        // An empty field is passed over without a warning.
        if (typed.empty())
            return;
        if (!isNameAllowed(typed, kWidestName))
            return showMessageWarn(kBadNameText);
        player().requestRenamePlayer(typed.c_str());
        beginWait();
    }

    engine::Text* txtPropCount = nullptr;
    engine::EditBox* name = nullptr;
};

static const RegisterUi<UiPlayerRenamePanel> kRegistration(kUiPlayerRenamePanel);
