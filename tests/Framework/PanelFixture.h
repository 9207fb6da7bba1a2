#pragma once

#include "Game/Data/UiConfigPramas.h"
#include "tests/support/UiTest.h"

/// Panels of the test's own on three kinds that the game has no class for.
struct PanelTest : UiTest {
    static constexpr int kA = 135;
    static constexpr int kB = 136;
    static constexpr int kC = 141;

    /// Tells which of its hooks ran.
    struct Panel : UiTemplate {
        Panel(PanelTest& test, std::string letter)
            : test(test)
            , letter(std::move(letter))
        {
        }
        void loadUiTypeConfiguration() override { say("config"); }
        void onInit() override { say("init"); }
        void onLoadExternRes() override { say("load"); }
        void bindMembers() override { say("bind"); }
        void afterBindMembers() override { say("afterBind"); }
        void adaptExtUiForIPhoneX() override { say("adapt"); }
        void onShow() override
        {
            say("show");
            observe(kGreeting, &Panel::onGreeting);
            if (whenShown)
                whenShown();
        }
        void refresh() override { say("refresh"); }
        void onTriggerTaskGuide() override { say("guide"); }
        void onHide() override { say("hide"); }
        void onClose() override { say(getRootNode() ? "close" : "close without layout"); }
        void onUnLoadExternRes() override { say("unload"); }
        void saveRunningData() override { say("save"); }
        void revertRunningData() override { say("revert"); }
        bool canHandleBackPress() override { return takesBackKey; }
        bool canTriggerNewGuide() override
        {
            ++guideQuestions;
            return true;
        }
        void onGreeting() { say("heard"); }
        void say(const std::string& what) { test.life += (test.life.empty() ? "" : " ") + letter + what; }

        PanelTest& test;
        std::string letter;
        std::function<void()> whenShown;
        bool takesBackKey = true;
        int guideQuestions = 0; // whether the guide may begin
    };
    static constexpr Message<> kGreeting { 9'000 }; // a bus message of this test's

    PanelTest()
    {
        for (const int kind : { kA, kB, kC }) {
            file(findUiConfig(kind)->layoutFile,
                R"(<layout size="1334 750"><button name="btn_help" size="80 40" at="60 60"/>
                   <animation name="wave" length="30"><track node="btn_help" scale="0:1 30:2"/></animation></layout>)");
        }
    }

    ~PanelTest() override { panels->destroy(); } // they still write down their end

    /// The panel of this kind; its hooks are noted with this letter before them.
    Panel* add(int kind, std::string letter = "")
    {
        const engine::RefPtr<Panel> panel = new Panel(*this, std::move(letter));
        panel->release();
        UiManager::getInstance()->registerUi(kind, panel);
        return panel;
    }
    /// What happened since the last question.
    std::string heard() { return std::exchange(life, {}); }

    std::string life;
    UiManager* panels = UiManager::getInstance();
};
