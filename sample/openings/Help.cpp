/*
 * Registers openers for the game book and two help panels; the help panels share a template that
 * opens the given kind and then hands it the hero deployment panel's kind.
 */
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/HelpPanel/HelpTexts.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

// The kind is a template parameter because Opening::open is a plain function pointer and can carry
// no value. When openPanel returns null, nothing more is done.
template <int kKind> static void explainFormation()
{
    if (auto* help = openPanel<UiHelpTextPanel>(kKind))
        help->setUiKind(kUiHeroDeployPanel, 1);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiGameBookPanel, .open = [] { openPanel(&UiGameBookPanel::showGameBook, 1, 1); } },
    { .kind = kUiHelpPanel, .open = explainFormation<kUiHelpPanel> },
    { .kind = kUiHelpTips, .open = explainFormation<kUiHelpTips> },
};
