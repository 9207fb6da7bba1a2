#pragma once

#include "Game/Framework/GameManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "engine/base/Log.h"
#include "engine/store/Settings.h"
#include "engine/widget/TextInputs.h"
#include "tests/support/UiTest.h"

#include <cstdio>

/// The login panel on a gateway that has accepted the version, with the terms accepted.
struct LoginTest : UiTest {
    LoginProcessor& login = startLogin(); // each start makes a new one
    int tip = 0; // the last one

    LoginTest()
    {
        engine::setLogObserver(
            [this](std::string_view line) { std::sscanf(std::string(line).c_str(), "tip %d", &tip); });
        engine::settings::setInt("UserPrivilegeState", 1);
        UiManager::getInstance()->closeUi(kUiLogoPanel);
        open(kUiLoginPanel);
        step(0.2); // then it connects
        receive(S2CVersion {});
        step(1.1); // the first look for updates
        forget();
    }
    static LoginProcessor& startLogin()
    {
        GameManager::getInstance()->startStage(kLoginStage); // the logo
        return *LoginProcessor::sharedLoginProcessor();
    }
    ~LoginTest() override { engine::setLogObserver(nullptr); }

    void type(std::string_view field, std::string_view text) { find<engine::EditBox>(field)->setString(text); }
    int takeTip() { return std::exchange(tip, 0); }
    /// Taps, and answers with the tip that appears: 0 for none.
    int tapForTip(std::string_view widget)
    {
        tip = 0;
        tap(widget);
        return takeTip();
    }
    void receiveZones(int count, std::initializer_list<int> own = {})
    {
        std::vector<ZoneItem> zones;
        for (int number = 1; number <= count; ++number)
            zones.push_back({ .iid = 100 + number, .serverId = number, .host = "game", .port = 7 });
        for (const int number : own)
            zones[number - 1].roleMark = number;
        receiveList(9, zones);
        step(0.1);
        UiManager::getInstance()->closeUi(kUiLoginNoticePanel);
    }
};
