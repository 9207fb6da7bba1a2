#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"

static const RegisterUi<UiGameBookPanel> kRegistration(222);
