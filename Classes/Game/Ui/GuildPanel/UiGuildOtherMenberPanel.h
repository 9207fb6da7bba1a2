#pragma once

#include "Game/Framework/UiTemplate.h"

/// The members of any guild.
// Not built yet.
class UiGuildOtherMenberPanel : public UiTemplate {
public:
    void requsetMenber(int /*guildId*/) { }
};
